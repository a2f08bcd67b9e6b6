#pragma once

#include "battle/EventDispatcher.hpp"
#include "data/CosmoType.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

class CharacterBase;

/// Explains the command that the player holds his finger on. Any other press, and every command, sends it away.
class SkillDescriptionViewManager : public SingletonComponent<SkillDescriptionViewManager>, public IEventListener {
public:
    Ref<Image> iconImage;
    Ref<TextExpansion> nameText, powerText, typeText, speedText, ctText, detailText;
    Ref<ButtonExpansion> closeButton;
    std::string chargeSprite; // of the command that has no skill
    FIELDS(iconImage, nameText, powerText, typeText, speedText, ctText, detailText, closeButton, chargeSprite)

    void Start() override;
    void OnReceiveEvent(const EventParam& param) override;

    void OnOpen(const CharacterBase& chara, CommandType command, CosmoType type);
    void OnClose();
    bool IsOpen() const { return isOpen; }

private:
    void ShowSkill(const CharacterBase& chara, CommandType command, CosmoType type);

    bool isOpen = false;
};
