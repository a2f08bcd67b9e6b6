#pragma once

#include "scenes/characters/CharacterSkillNodes.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/ScrollRectChecker.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"
#include "shell/widgets/WordImage.hpp"

#include <optional>

/// All that there is to know of a character: how far it has come and what it is worth, its charge skills, and the
/// others.
class CharacterDetailPopup : public DialogBase {
public:
    static constexpr const char* TAG = "CharacterDetailPopup";

    struct StatusView {
        Ref<GameObject> main;
        Ref<NvCharacterIcon> portrait;
        Ref<Image> attributeIcon, styleIcon;
        Ref<TextExpansion> class_name, chara_lv, chara_max_lv, chara_exp, chara_max_exp;
        Ref<CommonGage> exp_gage;
        RankField soul_icon;
        Ref<TextExpansion> soul_num, soul_max_num;
        Ref<CommonGage> soul_gage;
        Ref<TextExpansion> friend_lv, friend_max_lv, friend_point, firned_max_point;
        Ref<CommonGage> friend_gage;
        Ref<TextExpansion> attribute, battle_style, power, helth, strike_atk, shot_atk, strike_def, shot_def, luck,
            doge;
        std::array<Ref<Image>, 5> cosmo_img;
        Ref<TextExpansion> tag, affiliation, gender;
        FIELDS(main, portrait, attributeIcon, styleIcon, class_name, chara_lv, chara_max_lv, chara_exp, chara_max_exp,
               exp_gage, soul_icon, soul_num, soul_max_num, soul_gage, friend_lv, friend_max_lv, friend_point,
               firned_max_point, friend_gage, attribute, battle_style, power, helth, strike_atk, shot_atk, strike_def,
               shot_def, luck, doge, cosmo_img, tag, affiliation, gender)
    };
    struct ChargeView {
        Ref<GameObject> main;
        std::array<Ref<CharacterDetailChargeNode>, 3> charge;
        FIELDS(main, charge)
    };
    struct SkillView {
        Ref<GameObject> main;
        std::array<Ref<CharacterDetailSkillNode>, 3> passive_base;
        Ref<CharacterDetailSkillNode> team_base;
        FIELDS(main, passive_base, team_base)
    };

    Ref<TextExpansion> CardId, CharacterName;
    Ref<WordImage> rarity;
    Ref<TabButtonGroup> TabButtons;
    Ref<ScrollRect> Scroll;
    StatusView StatusTab;
    ChargeView ChargeTab;
    SkillView SkillTab;
    std::array<std::string, 3> CosmoImg; // sprites by cosmo category
    std::array<std::string, 4> StyleImg; // and by BattleStyle
    Ref<ButtonExpansion> modelButton;
    FIELDS_OF(DialogBase, CardId, CharacterName, rarity, TabButtons, Scroll, StatusTab, ChargeTab, SkillTab, CosmoImg,
              StyleImg, modelButton)
    OPERATIONS(OnTabChangeEvent, ShowModel)

    /// Over the present screen. Does nothing for an id below 0.
    static void Open(std::int32_t characterId);

    /// What the player has made of the character. One that is featured has all that it can reach.
    struct Growth {
        std::int64_t exp = 99'999'999;
        std::optional<std::int32_t> shard;
        std::int32_t friendPoint = 0, friendLap = 1;
        SCharacterParameter clothes = {}; // what they add
    };
    using DialogBase::Setting;
    void Setting(const CharacterMasterProxy& character, const Growth& growth);

    void OnTabChangeEvent(int index);
    /// In space, to be turned and looked at closely.
    void ShowModel();

private:
    void SetupStatus(const CharacterMasterProxy& character, const Growth& growth);
    void SetupSkillTab(const CharacterMasterProxy& character);

    std::int32_t shownCharacter = -1;
};
