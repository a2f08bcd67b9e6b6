#pragma once

#include "scenes/characters/NvCharacterIcon.hpp"
#include "scenes/characters/SkillData.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/DotPagenation.hpp"
#include "shell/widgets/WordImage.hpp"

/// Says who a character is, and one by one what its charge skills do.
class CharacterIntroduction : public Component {
public:
    Ref<TextExpansion> CharaName, Kind, combat_power, SkillName, SkillDetail;
    Ref<Image> AttributeImg;
    Ref<WordImage> rarity;
    std::array<Ref<ButtonExpansion>, 3> skillButtons; // by cosmo
    Ref<GameObject> chosen;                           // lies under the one that is explained
    Ref<GameObject> BoostBadge;                       // worth more in the ranking event that runs
    FIELDS(CharaName, Kind, combat_power, SkillName, SkillDetail, AttributeImg, rarity, skillButtons, chosen,
           BoostBadge)
    OPERATIONS(Explain)

    /// `clothes` is the power that his equipment adds.
    void Setting(const CharacterMasterProxy& character, std::int32_t clothes);
    void Explain(int skill);
    /// From 0 for A.
    int Explained() const { return explained; }

private:
    std::optional<CharacterMasterProxy> shown;
    int explained = 0;
};

/// How far the player has come with a character, and what he can do for it.
class CharacterDetailedNomal : public Component {
public:
    struct Way {
        Ref<ButtonExpansion> button;
        Ref<GameObject> mark; // he can do it now
        FIELDS(button, mark)
    };

    Ref<GameObject> owned, unowned, noStars; // names the rank while there is nothing to see of it
    Ref<TextExpansion> chara_lv, chara_max_lv, soul_num;
    Ref<CommonGage> exp_gage, soul_gage;
    RankField soul_icon;
    Ref<ButtonExpansion> soul_button; // leads to battles that bring letters
    Way level, skill, equipment, kite;
    FIELDS(owned, unowned, noStars, chara_lv, chara_max_lv, soul_num, exp_gage, soul_gage, soul_icon, soul_button,
           level, skill, equipment, kite)

    void Setting(const CharacterMasterProxy& character, bool isItemCost);
    /// The player's, or a stranger, who has everything before him.
    static CharacterMasterProxy Present(std::int32_t characterId);

private:
    void ShowGrowth(const CharacterMasterProxy::UnitInfo& unit, const CharacterMasterProxy& character);

    std::vector<SkillData> skills;
};

/// A character that a draw or an event features, with all that it can become.
class CharacterDetailedPickUp : public Component {
public:
    /// Whom to show. The player hasn't met a new one.
    struct Featured {
        std::int32_t id = -1;
        bool isNew = false;
    };

    Ref<TextExpansion> chara_lv;
    RankField soul_icon;
    Ref<GameObject> newImage;
    Ref<DotPagenation> dotPagenation;
    FIELDS(chara_lv, soul_icon, newImage, dotPagenation)

    void Setting(const CharacterMasterProxy& character, bool isNew, int page, int pages);
    static CharacterMasterProxy Preview(std::int32_t characterId);
};
