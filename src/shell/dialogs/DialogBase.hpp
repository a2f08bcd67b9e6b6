#pragma once

#include "engine/format/Format.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A scene over the others that every one of its buttons closes. Its opener fills it in as soon as it is loaded; what
/// the pressed button stands for runs once it has faded out, and before the opener hears of the end.
class DialogBase : public SceneBase {
public:
    Maybe<TextExpansion> dialogTitle;
    Ref<TextExpansion> dialogText; // null where the dialog has texts of its own
    std::vector<Ref<ButtonExpansion>> buttons;
    std::vector<Ref<GameObject>> EffectArray; // end with it
    bool isInDialog = false;                  // covers the menu with a grey picture, else with the backdrop
    bool isFadePanelEnable = true;
    bool isPlayWindowOpenSe = true;
    FIELDS_OF(SceneBase, dialogTitle, dialogText, buttons, EffectArray, isInDialog, isFadePanelEnable,
              isPlayWindowOpenSe)

    void Start() override;
    void BeforeLoad(Callback loadEvent) override;
    void SetUpScene() override;
    void SceneActive(bool isActive, bool isAdditube) override;
    void SceneCloseAction(Callback customAction = {}) override;
    void Dispose() override;

    // By the ids of texts; ready texts do as well.
    using SceneBase::Setting;
    void Setting(const std::string& titleId, const std::string& messageId);
    virtual void Setting(const std::string& messageId);
    void Setting(const std::string& messageId, const std::vector<FormatValue>& arguments);
    /// An empty text leaves the message.
    void SettingDirect(const std::string& title, const std::string& text);
    /// The player has chosen what the dialog offers, since it was opened.
    virtual bool IsYes() const { return hasAgreed; }
    /// He has pressed a button. Something else may also have closed it, such as a later error.
    virtual bool IsAnswered() const { return hasAgreed; }
    void SetPlayWindowOpenSe(bool isPlay) { isPlayWindowOpenSe = isPlay; }

protected:
    void FadeinStart() override;
    void FadeoutStart() override;
    void DoneStart() override;
    void DoneEnd() override;

    void Agree() { hasAgreed = true; }

    /// By the states "sizeL" and "sizeS", where the scene's animator has them.
    void PlaySize(bool isLarge);

    /// Nothing else opens or closes, and the tutorial doesn't hold the player.
    bool MayBeClosed() const;

    Callback onButtonFinish;

private:
    void SetTitle(const std::string& title);
    void TakeBackdrop();
    void GiveBackdropBack();
    static void PlaceBackdrop();

    bool hasAgreed = false;
    bool hasBackdrop = false;
};
