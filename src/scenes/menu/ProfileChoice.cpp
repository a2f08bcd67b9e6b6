#include "scenes/menu/ProfileChoice.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "data/texts/NumberedText.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/social/ProfileMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/FilterPopup.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <algorithm>

using master::ItemCategory;

namespace {

bool IsHidden(std::uint8_t bits, int bit) {
    return bit >= 0 && bit < 8 && (bits >> bit & 1) != 0;
}

/// The filter's button for a frame: ranking events, challenges, others. None for any other frame.
int ButtonOfFrame(const item_honor& title) {
    constexpr std::array BUTTONS{2, 0, 1};
    const auto frameClass = std::size_t(title.frame_id / 10);
    return frameClass < BUTTONS.size() ? BUTTONS[frameClass] : -1;
}

/// The one for where a character is at home.
int ButtonOfHome(std::int32_t characterId) {
    constexpr std::array HOMES{50, 52, 53, 54, 55};
    const auto character = character_property_master::GetData(characterId);
    const auto home = std::ranges::find(HOMES, character ? character->character_scene1_id : -1);
    return home == HOMES.end() ? -1 : int(home - HOMES.begin());
}

}

ProfileChoice::Entry ProfileChoice::EntryOf(std::int32_t category, std::int32_t id) {
    const auto& owned = Player().item.otherItem[category];
    const auto found = std::ranges::find(owned, id, &Mirror::OwnItemInfo::ItemParam::id);
    return {.id = id, .place = std::size_t(found - owned.begin()), .isOwned = found != owned.end()};
}

void ProfileChoice::BeforeLoad(Callback loadEvent) {
    SetBack();
    ShowChosen();
    ShowEntries();
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void ProfileChoice::ShowEntries() {
    const Settings settings = GetSettings();
    entries = Find(settings.hidden);
    const auto key = [order = settings.order](const Entry& entry) {
        const std::int64_t first = order == Obtained ? std::int64_t(entry.place) : order == Group ? entry.group : 0;
        return std::pair(first, entry.id);
    };
    if (settings.direction == SortingType::Ascending)
        std::ranges::sort(entries, std::less{}, key);
    else
        std::ranges::sort(entries, std::greater{}, key);

    const std::vector<SortItemParam> orders = Orders();
    const auto order = std::ranges::find(orders, settings.order, &SortItemParam::id);
    SortLabel->UpdateLocalize(order == orders.end() ? orders.front().nameId : order->nameId);
    Empty->SetActive(entries.empty());
    IconList->Show<ProfileChoiceNode>(entries, [this](ProfileChoiceNode& row, const Entry& entry) {
        row.Show(entry, WordsOf(entry), entry.id == Chosen(), Bound(this, [this, id = entry.id] { OnCheck(id); }));
    });
}

void ProfileChoice::OnSort() {
    const Settings settings = GetSettings();
    const auto change = Bound(this, [this, hidden = settings.hidden](int order, SortingType direction) {
        Keep({order, direction, hidden});
        ShowEntries();
    });
    OpenDialog<SortPopup>([settings, orders = Orders(), change](SortPopup& popup) {
        popup.Setting(settings.order, settings.direction, orders, change);
    });
}

void ProfileChoice::OnFilter() {
    const Settings settings = GetSettings();
    const auto change = Bound(this, [this, settings](const std::vector<std::uint8_t>& chosen) {
        Settings changed = settings;
        std::copy_n(chosen.begin(), std::min(chosen.size(), changed.hidden.size()), changed.hidden.begin());
        Keep(changed);
        ShowEntries();
    });
    const auto fill = [hidden = settings.hidden, change](FilterPopup& popup) {
        popup.LoadFlag({hidden.begin(), hidden.end()});
        popup.SetSaveFunc(change);
    };
    OpenDialog<FilterPopup>(fill, {}, FilterTag());
}

void ProfileChoice::OnCheck(std::int32_t id) {
    if (id != Chosen())
        Act(CheckProc(id));
}

Routine ProfileChoice::CheckProc(std::int32_t id) {
    const InputHold hold;
    co_yield Ask(id, Bound(this, [this, id] {
                     Chosen() = id;
                     ShowChosen();
                     IconList->ItemSetup(false);
                 }));
}

std::int32_t& Honor::Chosen() const {
    return Player().common.honorId;
}

Saved::Honor& Honor::Keeper() const {
    return Saves().honor;
}

std::vector<SortItemParam> Honor::Orders() const {
    return {{Number, "RKE_0501"}, {Obtained, "CMN_0733"}};
}

std::vector<ProfileChoice::Entry> Honor::Find(const Flags& hidden) const {
    std::vector<Entry> found;
    for (const auto& owned : Player().item.otherItem[ItemCategory::HONOR]) {
        const auto title = item_honor::GetData(owned.id);
        const bool isWithdrawn = title && title->release_flag == 0 && title->item_disable_flag == 1;
        if (title && !isWithdrawn && !IsHidden(hidden[0], ButtonOfFrame(*title)))
            found.push_back(EntryOf(ItemCategory::HONOR, owned.id));
    }
    return found;
}

ProfileChoice::Words Honor::WordsOf(const Entry& entry) const {
    return {Localized("RKE_0502", {entry.id}), "", HonorItem::GetHonorText(entry.id)};
}

Routine Honor::Ask(std::int32_t id, Callback accepted) const {
    co_yield ClientRequest::SetHonor({.honorId = id},
                                     Free([accepted](const Zephyk::Api::SetHonorResponse&) { accepted(); }));
}

void Honor::ShowChosen() {
    honorItem->SetHonor(Chosen());
}

std::int32_t& AssistPhrase::Chosen() const {
    return Player().common.assistPhraseId;
}

Saved::AssistPhrase& AssistPhrase::Keeper() const {
    return Saves().assistPhrase;
}

std::vector<SortItemParam> AssistPhrase::Orders() const {
    return {{Number, "CMN_0754"}, {Obtained, "CMN_0733"}, {Group, "CMN_0755"}};
}

std::vector<ProfileChoice::Entry> AssistPhrase::Find(const Flags& hidden) const {
    constexpr int GROUPS = 32;
    std::vector<Entry> found;
    for (const item_assist_phrase& phrase : item_assist_phrase::data()) {
        Entry entry = EntryOf(ItemCategory::ASSIST_PHRASE, phrase.item_id);
        entry.group = phrase.episode_category_id;
        if (phrase.release_flag != 0 && phrase.item_disable_flag != 1 &&
            !IsHidden(hidden[0], ButtonOfHome(phrase.character_id)) && !IsHidden(hidden[1], entry.group % GROUPS) &&
            !IsHidden(hidden[2], entry.isOwned ? 0 : 1))
            found.push_back(entry);
    }
    return found;
}

/// Who says it, and when.
ProfileChoice::Words AssistPhrase::WordsOf(const Entry& entry) const {
    const auto phrase = item_assist_phrase::GetData(entry.id);
    const auto scene = character_scene_master::GetData(entry.group);
    const std::string speaker = CharacterFunction::GetCardName(phrase->character_id);
    return {Localized("USS_0301", {Format("{0:D3}", {entry.id + 1})}),
            scene ? Localized("USS_0302", {speaker, NumberedText("PRM_{0:D4}", scene->scene_name_id)}) : speaker,
            NumberedText(entry.isOwned ? "ASP_{0:D4}" : "APG_{0:D4}", entry.id)};
}

Routine AssistPhrase::Ask(std::int32_t id, Callback accepted) const {
    co_yield ClientRequest::SetAssistPhrase(
        {.assistPhraseId = id}, Free([accepted](const Zephyk::Api::SetAssistPhraseResponse&) { accepted(); }));
}

void AssistPhrase::ShowChosen() {
    Label->SetText(NumberedText("ASP_{0:D4}", Chosen()));
}

void ProfileChoiceNode::Show(const ProfileChoice::Entry& entry, const ProfileChoice::Words& words, bool isChosen,
                             Callback choose) {
    Id->SetText(words.number);
    Categry->SetText(words.subject);
    Label->SetText(words.text);
    Label->color.a = entry.isOwned ? 1 : 0.55f;
    CheckBox->GetGameObject().SetActive(entry.isOwned);
    CheckBox->AddOnClickEvent(std::move(choose));
    CheckIcon->SetActive(isChosen);
}
