#pragma once

#include "engine/animation/Tweens.hpp"
#include "engine/sound/Sound.hpp"

class AdvGraphicObjectCharacter;
class AdvMessageWindow;
class StoryDemoManager;

/// How windows move, and how people are lit.
struct StoryDemoSettingData {
    float windowMoveTime = 0.3f;
    Ease windowMoveEase = Ease::OutCubic;
    float windowScaleFrom = 0.5f, windowScaleTime = 0.3f;
    Ease windowScaleEase = Ease::OutBack;
    float windowShakeValue = 24, windowShakeTime = 0.5f;
    /// Who is lit: whoever speaks, and whoever has come in since the last text. All others are greyed out.
    enum class LightingMask { Talking = 1, NewCharacerInPage = 2 };
    int grayOutMask = int(LightingMask::Talking); // the sum of those that count
    Color grayOutMainColor, grayOutSubColor{0.68f, 0.68f, 0.76f, 1};
    float grayOutFadeTime = 0.1f;
    FIELDS(windowMoveTime, windowMoveEase, windowScaleFrom, windowScaleTime, windowScaleEase, windowShakeValue,
           windowShakeTime, grayOutMask, grayOutMainColor, grayOutSubColor, grayOutFadeTime)
};

/// What changes with each text of a told scene: its window, its voice, who is lit, and how long the player has to wait
/// before he can go on.
class AdvExtraPageController : public Component {
public:
    Ref<StoryDemoManager> manager;
    StoryDemoSettingData settingData;
    FIELDS(manager, settingData)

    void Start() override;
    void Update() override;

    /// As the player calls somebody.
    static std::string NameOf(const std::string& asset);
    /// Lights whoever speaks, and puts him before all others of his side. A mark over somebody's head lights him, too,
    /// but nobody speaks then.
    void UpdateCharacterLayer(const std::string& speaker, bool isEmotion);
    /// They are lit whoever speaks.
    void SetTalkCharacters(std::vector<std::string> names) { talkCharacters = std::move(names); }
    void AddTalkCharacters(const std::vector<std::string>& names) {
        talkCharacters.insert(talkCharacters.end(), names.begin(), names.end());
    }
    /// Nobody speaks until the next text.
    void ResetFocus();

private:
    using LightingMask = StoryDemoSettingData::LightingMask;

    void OnBeginText();
    void OnTrigInput();
    void MoveWindow(const std::string& windowName, const std::string& speaker);
    void PlayVoice();
    Routine HoldForVoice(PlaybackId playback);
    Routine ShakeProc();
    void ShareRoom() const;
    std::vector<AdvGraphicObjectCharacter*> People() const;

    bool IsMasked(LightingMask mask) const;

    std::vector<std::string> talkCharacters;
    std::vector<std::string> peopleBefore; // at the end of the last text
    std::string backName;                  // who spoke before
    bool isMoved = false;                  // a window has come in
    Ref<AdvMessageWindow> window;
};
