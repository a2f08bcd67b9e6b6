#include "scenes/tutorial/TutorialTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/tutorial/OpeningMovieScene.hpp"
#include "scenes/tutorial/TutorialGuideDialog.hpp"
#include "scenes/tutorial/TutorialResultLoseDialog.hpp"

void AddTutorialTypes(TypeTable& types) {
    types.Add<OpeningMovieScene, TutorialGuideDialog, TutorialResultLoseDialog>();
    types.AddData<TutorialGuide>();
}
