/*
 * Turns the nine numbered item slots of a drop row into an array, so that callers can loop over
 * them. Both methods only read the row and return a fresh copy in slot order.
 */
#include "data/master/StoryGroup.hpp"

// Index 0 holds slot item1 and index 8 holds item9. Empty slots stay in place, so callers skip the
// entries with a category below 0.
std::array<story_first_drop::Item, 9> story_first_drop::Items() const {
    return {{{story_first_drop_item1_item_category, story_first_drop_item1_id, story_first_drop_item1_item_num},
             {story_first_drop_item2_item_category, story_first_drop_item2_id, story_first_drop_item2_item_num},
             {story_first_drop_item3_item_category, story_first_drop_item3_id, story_first_drop_item3_item_num},
             {story_first_drop_item4_item_category, story_first_drop_item4_id, story_first_drop_item4_item_num},
             {story_first_drop_item5_item_category, story_first_drop_item5_id, story_first_drop_item5_item_num},
             {story_first_drop_item6_item_category, story_first_drop_item6_id, story_first_drop_item6_item_num},
             {story_first_drop_item7_item_category, story_first_drop_item7_id, story_first_drop_item7_item_num},
             {story_first_drop_item8_item_category, story_first_drop_item8_id, story_first_drop_item8_item_num},
             {story_first_drop_item9_item_category, story_first_drop_item9_id, story_first_drop_item9_item_num}}};
}

// The 16-bit category widens to 32 bits with its sign kept, so -1 is still below 0 in the result.
// There is no amount to copy, since the row has none.
std::array<story_item_drop::Item, 9> story_item_drop::Items() const {
    return {{{story_drop_item1_item_category, story_drop_item1_id},
             {story_drop_item2_item_category, story_drop_item2_id},
             {story_drop_item3_item_category, story_drop_item3_id},
             {story_drop_item4_item_category, story_drop_item4_id},
             {story_drop_item5_item_category, story_drop_item5_id},
             {story_drop_item6_item_category, story_drop_item6_id},
             {story_drop_item7_item_category, story_drop_item7_id},
             {story_drop_item8_item_category, story_drop_item8_id},
             {story_drop_item9_item_category, story_drop_item9_id}}};
}
