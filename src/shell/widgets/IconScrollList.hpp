#pragma once

#include "engine/loading/Template.hpp"
#include "shell/widgets/IconBase.hpp"
#include "shell/widgets/ScrollRectChecker.hpp"

#include <functional>
#include <vector>

/// Fills a list; a component on the same object.
class ScrollListSetup {
public:
    virtual ~ScrollListSetup() = default;

    /// The index may lie before the first entry or behind the last one.
    virtual void OnUpdateItem(int index, IconBase& icon) = 0;
    virtual void OnPostSetupItems() = 0;
};

/// The contents of a scroll view that show any number of entries with a few icons: a line that leaves the view at one
/// end comes back at the other, with the entries that belong there. Two lines more than the view shows are enough, and
/// one for each of scrollOffsetCount_.
class IconScrollList : public Component {
public:
    enum class Direction { Horizon, Vertical };
    enum class SeType { None, Flick };

    Template<IconBase> item;
    int instantateItemCount = 15; // the icons there are, unless a tall screen shows more
    int rowCount = 5;             // in a line across the way it scrolls
    int iconMax = 30;             // the entries, or pages
    int startPage = 0;
    Direction direction_ = Direction::Vertical;
    int scrollOffsetCount_ = 0; // lines that stay beyond the view before they are taken
    Vector2 padding_, offset_, ItemScale;
    bool verticalReverseFlag_ = false; // grows upwards
    Maybe<ScrollRectChecker> scrollChecker;
    // What a paged scroll view around it does
    bool isLoop_ = false;
    bool isAuto_ = false;
    float autoTime_ = 5;
    bool invalidScroll_ = false;
    SeType seType_ = SeType::None;
    FIELDS(item, instantateItemCount, rowCount, iconMax, startPage, direction_, scrollOffsetCount_, padding_, offset_,
           ItemScale, verticalReverseFlag_, scrollChecker, isLoop_, isAuto_, autoTime_, invalidScroll_, seType_)

    void Awake() override;
    void LateUpdate() override; // once the view around it has moved it

    /// Shows these entries, each in an icon of the kind that `fill` takes: fill(Row&, const Item&). The list keeps the
    /// entries for as long as it shows them.
    template <class Row, class Item, class Fill>
    void Show(std::vector<Item> items, Fill fill, bool isPositionReset = true) {
        iconMax = static_cast<int>(items.size());
        fillEntry = [items = std::move(items), fill = std::move(fill)](int index, IconBase& icon) {
            fill(dynamic_cast<Row&>(icon), items.at(static_cast<std::size_t>(index)));
        };
        ItemSetup(isPositionReset);
    }
    /// An icon of a list that was never given entries fills itself from the index.
    void FillEntry(int index, IconBase& icon) const { fillEntry ? fillEntry(index, icon) : icon.UpdateItem(index); }

    /// Fills the list and goes to its start page.
    void Initialize();
    /// Fills all icons again, after a change of the entries also while it scrolls: then the position stays.
    void ItemSetup(bool isPositionReset = true);
    void IconSetting(int max) { iconMax = max; }
    void PageSetting(int page = 0, bool isAuto = true);
    /// Scrolls the view around it to where the entry is seen.
    void GoTo(int entry);

    int Page() const { return page; }
    void SetPage(int value) { page = value; }
    /// For each change of the page, in the frame that follows it.
    void SetPageChangeEvent(Callback event);
    void NotePageChange() { isPageChangeEvent = true; }
    /// The icon that shows the page.
    IconBase& GetCurrentItem() const;

    /// Along the way it scrolls; the farther into the list, the more negative.
    float AnchoredPosition() const;
    void SetAnchoredPosition(float value);
    float ItemDistance() const { return Along(ItemScale); }
    float OffsetDistance() const { return Along(offset_); }
    /// From the first entry that has an icon to the last.
    const std::vector<Ref<IconBase>>& IconBaseList() const { return iconBaseList; }
    /// The entry of the first icon.
    int CurrentItemNo() const { return firstLine * rowCount; }
    /// And of the last one, which lies a little beyond the view. There may be no such entry.
    int LastItemNo() const { return CurrentItemNo() + static_cast<int>(iconBaseList.size()) - 1; }

private:
    float Along(Vector2 value) const { return direction_ == Direction::Horizon ? value.x : value.y; }
    int LineCount() const { return static_cast<int>(iconBaseList.size()) / rowCount; }
    void AddIcon(IconBase& icon);
    void FillView();
    void ItemUpdate();
    void MoveLines(int count);
    void FillLine(int line);
    void ComeBackToEntries();
    ScrollListSetup& Controller() const;

    std::function<void(int, IconBase&)> fillEntry;
    std::vector<Ref<IconBase>> iconBaseList;
    bool isSetUp = false; // until then nothing is known of the entries
    int firstLine = 0;    // that has icons
    int page = 0;
    bool isPageChangeEvent = false;
    Callback pageChangeEvent;
};
