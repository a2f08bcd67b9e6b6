/*
 * Edits and searches short lists of ids and cached texts, then marks the record dirty so that a
 * later save writes it. Lookups share FindFirst. Adding comes in two kinds: a plain push_back,
 * which lets an id stand twice, and AddOnce, whose answer decides whether anything is marked.
 * StreamingPath sets no mark, as it lives in memory only.
 */
#include "data/records/SeenRecords.hpp"

#include "data/master/ItemGroup.hpp"
#include "data/records/IdList.hpp"

namespace Saved {

namespace {

/// The first entry whose field has the value; nothing when there is none.
template <class List, class Field, class Value>
auto* FindFirst(List& list, Field field, const Value& value) {
    // The field serves as the projection, so one search fits each entry type. The pointer leads
    // into the list itself and holds only until that list grows or shrinks.
    const auto found = std::ranges::find(list, value, field);
    return found == list.end() ? nullptr : &*found;
}

}

void EventNotice::AddEventNotice(std::int32_t id) {
    readEventNoticeIds.push_back(id);
    SetDirty();
}

void Information::AddReadId(std::int32_t id) {
    readIdList_.push_back(id);
    SetDirty();
}

// Marks the record even when the id wasn't in the list.
void Information::RemoveReadId(std::int32_t id) {
    RemoveFirst(readIdList_, id);
    SetDirty();
}

bool Message::IsContain(std::int32_t id) const {
    return FindFirst(dataList_, &Data::id, id);
}

std::string Message::GetText(std::int32_t id) const {
    const Data* const data = FindFirst(dataList_, &Data::id, id);
    return data ? data->text : "";
}

void Message::UpdateData(std::int32_t id, const std::string& text) {
    // Overwriting in place keeps one entry per id here; only an unknown id is appended.
    if (Data* const data = FindFirst(dataList_, &Data::id, id))
        data->text = text;
    else
        dataList_.push_back({id, text});
    SetDirty();
}

void Character::AddBonusNewFlg(std::int32_t id) {
    bonus_new_flg_.push_back(id);
    SetDirty();
}

void Character::RemoveBonusNewFlg(const std::vector<std::int32_t>& bonusIds) {
    // The whole batch shares the one mark below.
    for (const std::int32_t id : bonusIds)
        RemoveFirst(bonus_new_flg_, id);
    SetDirty();
}

bool Character::UpdateClearRankBonusCount(std::int32_t count) {
    // The count only rises: with 3 stored, 2 and 3 are turned down and 4 is taken.
    if (clear_rank_bonus_count_ >= count)
        return false;
    Change(clear_rank_bonus_count_, count);
    return true;
}

void Demo3D::FinishStoryEventDemo(std::int32_t id) {
    // A demo that is finished again leaves the record unmarked, so it causes no further write.
    if (AddOnce(finished3dDemoStoryEventId, id))
        SetDirty();
}

void Demo3D::FinishRankEventDemo(std::int32_t id) {
    if (AddOnce(finished3dDemoRankEventId, id))
        SetDirty();
}

bool Demo3D::IsFinishedStoryEventDemo(std::int32_t id) const {
    return Contains(finished3dDemoStoryEventId, id);
}

bool Demo3D::IsFinishedRankEventDemo(std::int32_t id) const {
    return Contains(finished3dDemoRankEventId, id);
}

std::string StreamingPath::GetFullPath(const std::string& path) const {
    const StreamingData* const data = FindFirst(datalist, &StreamingData::path, path);
    return data ? data->fullPath : "";
}

bool StreamingPath::IsContain(const std::string& path) const {
    return FindFirst(datalist, &StreamingData::path, path);
}

void StreamingPath::UpdateFullPath(const std::string& path, const std::string& fullPath) {
    // An unknown path is ignored; entries come from AddStreamingData.
    if (StreamingData* const data = FindFirst(datalist, &StreamingData::path, path))
        data->fullPath = fullPath;
}

void LatestAttentionVersion::UpdateVersion(VerType type, std::int64_t value) {
    switch (type) {
    case VerType::Gasha:
        gashaVersion_ = value;
        break;
    case VerType::Trading:
        tradingVersion_ = value;
        break;
    case VerType::ShopItem:
        shopItemVersion_ = value;
        break;
    case VerType::ShopPackage:
        shopPackageVersion_ = value;
        break;
    }
    SetDirty();
}

void TitleCharacter::AddPriorityIdList(std::int32_t id) {
    priorityIdList.push_back(id);
    SetDirty();
}

void LocalNotification::Set(std::int32_t id, const std::string& text) {
    // Goes first so that the id doesn't stand twice. A replaced entry moves to the end of both
    // lists: ids 5, 7 become 7, 5 after setting 5.
    Remove(id);
    notificationIdList_.push_back(id);
    notificationJsonList_.push_back(text);
    SetDirty();
}

void LocalNotification::Remove(std::int32_t id) {
    // The place is worked out before either list is touched, because it ties an id to its text. A
    // missing id gives the size of the id list, and the second check covers a text list that is
    // shorter.
    const auto place = std::ranges::find(notificationIdList_, id) - notificationIdList_.begin();
    if (place >= std::ssize(notificationIdList_) || place >= std::ssize(notificationJsonList_))
        return;
    notificationIdList_.erase(notificationIdList_.begin() + place);
    notificationJsonList_.erase(notificationJsonList_.begin() + place);
    SetDirty();
}

void TimeOutItemData::Remove(std::int32_t id) {
    // Takes out every entry with the id, and the list counts as untold even if there was none.
    std::erase(stamina_, id);
    SetUntold(true);
}

void TimeOutItemData::UpdateData(std::int32_t id, std::int32_t count) {
    // An item that is over is left alone here even at count 0; Remove is what takes it out.
    const auto item = item_stamina_recover::GetData(id);
    if (!item || !item->IsTimeLimited() || item->IsOver())
        return;
    // Only a real change makes the list untold: with 4 in it, a count of 2 for 4 does nothing,
    // while 0 erases it.
    if (count > 0 ? AddOnce(stamina_, id) : std::erase(stamina_, id) > 0)
        SetUntold(true);
}

}
