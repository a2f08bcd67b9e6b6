#pragma once

#include "engine/core/Rows.hpp"
#include "engine/ui/RawImage.hpp"
#include "requests/InformationFunction.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// What list and detail show of a notice.
class InformationHeader : public Component {
public:
    Ref<Image> HeaderImage;
    Ref<TextExpansion> HeaderText, TimeText, Title;
    Ref<GameObject> NewText; // until it is read
    FIELDS(HeaderImage, HeaderText, TimeText, Title, NewText)

    void Show(const InformationFunction::Notice& notice, const std::string& title);
};

/// A notice in the list.
class InfomationListNode : public Component {
public:
    Ref<InformationHeader> header;
    Ref<TextExpansion> MainText;
    Ref<RawImage> BannerImage; // beside the text, if there is one
    Ref<ButtonExpansion> button;
    FIELDS(header, MainText, BannerImage, button)

    void Show(const InformationFunction::Notice& notice);
};

/// The news, in three tabs of some pages each. Lies over the screen that it was opened from.
class InformationList : public SceneBase {
public:
    static constexpr const char* TAG = "InformationList";

    Ref<TabButtonGroup> TabButtonContent;
    Ref<InfomationListNode> NodeContent; // the others are copies
    Ref<TextExpansion> PageText;
    Ref<GameObject> NonListLabel;
    Ref<ButtonExpansion> LeftArrow, RightArrow;
    int pageSize = 4;
    FIELDS_OF(SceneBase, TabButtonContent, NodeContent, PageText, NonListLabel, LeftArrow, RightArrow, pageSize)
    OPERATIONS(OnTabChangeEvent, OnNext, OnBack)

    /// To read the news can be a mission, but not when the game itself opens them, or before the player is known.
    void SetWithoutMission() { isMission = false; }
    /// Which of the three has a notice, beside the first, which has all.
    static int TabOf(std::int32_t category);
    static std::string TitleOf(int tab);

    Routine Load() override;
    void Dispose() override;
    void OnTabChangeEvent(int index);
    void OnNext() { Turn(1); }
    void OnBack() { Turn(-1); }

private:
    using Notice = InformationFunction::Notice;

    int PageMax() const;
    void Turn(int pages);
    void UpdateNode();
    Routine ReadProc(std::int32_t id);
    void Leave(const std::string& sceneTag);

    std::vector<Notice> shown; // in the open tab
    Rows<InfomationListNode> nodes;
    int mPageIndex = 0;
    bool isMission = true;
};
