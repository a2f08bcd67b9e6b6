#pragma once

#include "data/CosmoType.hpp"
#include "engine/ui/Toolkit.hpp"
#include "rules/battle/BattleDefinitions.hpp"
#include "shell/widgets/NumberSprite.hpp"

class CharacterBase;

/// What counts of a skill when you choose: how it attacks, its speed and its attribute. The speed has another colour
/// while the slower skill goes first.
class ChargeSkillQuickInfo : public Component {
public:
    Ref<Image> attackTypeSprite, attributeFrame;
    Ref<NumberSprite> speedNumberSprite;
    FIELDS(attackTypeSprite, attributeFrame, speedNumberSprite)

    /// Conditions change the speed of a charge skill, but not that of a supporter's.
    void UpdateChargeSkillInfoView(const CharacterBase& chara, CommandType command, CosmoType type,
                                   Color tint = {1, 1, 1});
};
