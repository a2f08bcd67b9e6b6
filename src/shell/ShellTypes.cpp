#include "shell/ShellTypes.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "requests/ClientRequest.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/EmptyScene.hpp"
#include "shell/framework/SceneRoot.hpp"

void AddShellTypes(TypeTable& types) {
    types.Add<AssetHolderRoot>("AssetHolderRoot");
    types.Add<ClientRequest>("ClientRequest");
    types.Add<CommonDialog>("CommonDialog");
    types.Add<EmptyScene>("EmptyScene");
    types.Add<GeneralRoot>("GeneralRoot");
    types.Add<SceneRoot>("SceneRoot");
    types.Add<UserDataRoot>("UserDataRoot");
}
