#include "shell/widgets/TextExpansion.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/format/Format.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/widgets/UIFont.hpp"

#include <cmath>

TextExpansionOption* TextExpansion::Option() const {
    return GetGameObject().Get<TextExpansionOption>();
}

void TextExpansion::Awake() {
    defaultObjectScale = GetTransform().localScale;
    defaultObjectScale.x /= squeeze;
    if (Localized(text) != text)
        UpdateLocalize(text);
    UpdateFont();
}

/// For whoever has set the text's fields or its size since.
void TextExpansion::LateUpdate() {
    if (text != adjustedText || WidthLimit() != adjustedLimit)
        AutomaticScaleAdjustment();
}

void TextExpansion::UpdateFont([[maybe_unused]] bool isForce) {
    const TextExpansionOption* const option = Option();
    const Ref<GeneralRoot> general = GeneralRoot::Instance();
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    if (option && option->fontType == FontType::System) {
        script = general ? general->GetUIFont()->SystemFont : FontScript::Japanese;
        lineSpacing = 1;
    } else if (const auto font = assets ? assets->commonHolder->GetFontData() : nullptr) {
        script = font->sceneFont;
        if (isUseLocalizeFontLineSpacing)
            lineSpacing = font->lineSpacing + (option ? option->lineSpacingAdjust : 0);
    } else if (general) {
        script = general->GetUIFont()->SceneFont;
    }
    UpdateDefaultLocalize();
}

void TextExpansion::UpdateLocalize(const std::string& id) {
    TextExpansionOption* const option = Option();
    (option ? *option : GetGameObject().Add<TextExpansionOption>()).localize.UpdateLocalize(id);
    UpdateDefaultLocalize();
}

void TextExpansion::UpdateDefaultLocalize() {
    const TextExpansionOption* const option = Option();
    if (!option || option->localize.stringId.empty())
        return;
    text = Localized(option->localize.stringId);
    AutomaticScaleAdjustment();
}

void TextExpansion::SetText(std::string value) {
    if (TextExpansionOption* const option = Option())
        option->localize.stringId.clear(); // else the next change of the font would bring its text back
    text = std::move(value);
    AutomaticScaleAdjustment();
}

float TextExpansion::WidthLimit() const {
    const TextExpansionOption* const option = Option();
    const float limit = option ? option->drawing.limitDrawingAreaWidth : 0;
    return limit > 0 || !isSqueezed ? limit : GetTransform().Size().x;
}

/// Narrowed around another point, the words would slide out of their place, which stays where it is.
void TextExpansion::TurnPivotToWords() {
    Transform& place = GetTransform();
    const float side = AlignmentAlong(alignment, Axis::Horizontal), shift = side - place.pivot.x;
    const float width = place.Size().x, betweenAnchors = width - place.sizeDelta.x;
    place.anchoredPosition.x += shift * (width * defaultObjectScale.x - betweenAnchors);
    place.pivot.x = side;
}

void TextExpansion::AutomaticScaleAdjustment() {
    adjustedText = text;
    adjustedLimit = WidthLimit();
    if (adjustedLimit <= 0)
        return;
    constexpr float STEPS = 100; // two decimals
    const float width = WantedSize(Axis::Horizontal).preferred;
    squeeze = width > adjustedLimit ? std::trunc(adjustedLimit / width * STEPS) / STEPS : 1;
    if (squeeze < 1) {
        horizontalOverflow = HorizontalOverflow::Overflow;
        TurnPivotToWords();
    }
    GetTransform().localScale = defaultObjectScale;
    GetTransform().localScale.x *= squeeze;
}

void TextExpansion::TextSizeCheck() const {
    const GameObject& object = GetGameObject();
    const bool isInParent = GetTransform().Size().y == 0 && object.Parent();
    const float field = isInParent ? object.Parent()->GetTransform().Size().y : GetTransform().Size().y;
    const float height = WantedSize(Axis::Vertical).preferred;
    if (bestFit || height <= field)
        return;
    const std::string parentName = object.Parent() ? object.Parent()->Name() : "";
    Log(isInParent ? "TextSizeMin(P)" : "TextSizeMin",
        Format("{0}/{1} Text:{2} Field:{3}", {parentName, object.Name(), height, field}));
}
