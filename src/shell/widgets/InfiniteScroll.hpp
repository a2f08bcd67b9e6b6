#pragma once

#include "engine/ui/ScrollRect.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// The contents of a scroll view that go on without end: a row of copies of one object, of which the last comes back as
/// the first. Whoever owns it fills each copy for its number, which may lie below 0.
class InfiniteScroll : public Component {
public:
    enum class Direction { Vertical, Horizontal };

    Ref<GameObject> itemPrototype; // as large as the way from one item to the next
    Direction direction = Direction::Horizontal;
    int instantateItemCount = 5;
    Maybe<ButtonExpansion> leftButton, rightButton;
    FIELDS(itemPrototype, direction, instantateItemCount, leftButton, rightButton)

    CallbackOf<int, GameObject&> onUpdateItem;

    /// With a limit there are only so many items, and the view springs back from its ends.
    void Initialize(int limit = 0);
    void LateUpdate() override; // once the view around it has moved it

    /// The farther into the row, the more negative.
    float AnchoredPosition() const;
    void SetAnchoredPosition(float value);
    float ItemScale() const { return Along(itemPrototype->GetTransform().Size(), ScrollAxis()); }
    /// The number of the item in the middle.
    int CenterNumber() const;
    GameObject& GetCenterObject() const { return ItemOf(CenterNumber()); }
    /// How far the row has to move for this item to come to the middle.
    float GetDifference(const GameObject& item) const;

private:
    Axis ScrollAxis() const { return direction == Direction::Horizontal ? Axis::Horizontal : Axis::Vertical; }
    /// The copy that stands for a number.
    GameObject& ItemOf(int number) const;
    void MoveTo(int first);
    void Fill(int number);

    std::vector<Ref<GameObject>> items;
    int currentItemNo = 0; // the first one that is there
    int limit = 0;
};
