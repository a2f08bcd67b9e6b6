#include "scenes/characters/CharacterTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/characters/CharacterModelViewer.hpp"
#include "scenes/characters/CharacterSkillDetailPopup.hpp"

void AddCharacterTypes(TypeTable& types) {
    types.Add<CharacterModelViewer>("CharacterModelViewer");
    types.Add<CharacterSkillDetailPopup>("CharacterSkillDetailPopup");
}
