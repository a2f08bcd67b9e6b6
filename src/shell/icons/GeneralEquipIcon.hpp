#pragma once

#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The picture of a piece of equipment, with the marks that lists put on it.
class GeneralEquipIcon : public Component {
public:
    static constexpr std::uint64_t EQUIPED = 0x1, DISABLE = 0x2, CHECK = 0x20, CURSOR = 0x40, FAVORITE = 0x80,
                                   NEW = 0x100;

    /// Which marks a piece has.
    struct SubIcon {
        std::uint64_t flg = 0;
        int powerup = 0; // shown as "+2"

        void On(std::uint64_t bits) { flg |= bits; }
        void Off(std::uint64_t bits) { flg &= ~bits; }
        bool IsActive(std::uint64_t bits) const { return (flg & bits) != 0; }
    };

    Ref<Image> BgImg, MainImg, FrameImg;
    Ref<GameObject> DisableIcon, EquippedIcon, FavoriteIcon, NewIcon, SelectIcon, CursortIcon, PowerupPlate;
    Ref<TextExpansion> PowerupLabel;    // on its plate
    std::string commonFrame, rareFrame; // sprites
    FIELDS(BgImg, MainImg, FrameImg, DisableIcon, EquippedIcon, FavoriteIcon, PowerupPlate, PowerupLabel, SelectIcon,
           CursortIcon, NewIcon, commonFrame, rareFrame)

    void MadeUp() { PowerupLabel->GetGameObject().SetParent(*PowerupPlate); }

    /// Without marks. An id below 0 is an empty slot with that sprite, or nothing at all without one.
    void Setting(std::int32_t id, const std::string& emptySprite = "");
    void SetSubIcon(const SubIcon& icon);

    // Single marks
    void ViewNew(bool isShown) { View(NEW, isShown); }
    void ViewEquip(bool isShown) { View(EQUIPED, isShown); }
    void ViewDisable(bool isShown) { View(DISABLE, isShown); }
    void ViewFavorite(bool isShown) { View(FAVORITE, isShown); }
    void ViewCursol(bool isShown) { View(CURSOR, isShown); }
    void ViewCheck(bool isShown) { View(CHECK, isShown); }
    void ViewAbility(int count);
    void Dispose() { Setting(-1); }

private:
    void View(std::uint64_t mark, bool isShown);
};
