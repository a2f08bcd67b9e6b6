#pragma once

#include "data/records/ListRecords.hpp"
#include "scenes/online/HonorItem.hpp"
#include "shell/dialogs/SortPopup.hpp"

/// The player chooses what others read of him from a list, which he can order and thin out.
class ProfileChoice : public SceneBase {
public:
    Ref<IconScrollList> IconList;
    Ref<GameObject> Empty; // says that there are none
    Ref<ButtonExpansion> sortButton, filterButton;
    Ref<TextExpansion> SortLabel;
    FIELDS_OF(SceneBase, IconList, Empty, sortButton, SortLabel, filterButton)
    OPERATIONS(OnSort, OnFilter)

    struct Entry {
        std::int32_t id = 0, group = 0;
        std::size_t place = 0; // among those that the player owns, in the order in which they came
        bool isOwned = true;
    };
    struct Words {
        std::string number, subject, text;
    };

    void BeforeLoad(Callback loadEvent) override;
    void OnSort();
    void OnFilter();
    void OnCheck(std::int32_t id);

    const std::vector<Entry>& Entries() const { return entries; }
    /// The one that others read now.
    virtual std::int32_t& Chosen() const = 0;
    virtual Words WordsOf(const Entry& entry) const = 0;

protected:
    enum Order { Number, Obtained, Group };
    using Flags = std::array<std::uint8_t, 3>; // what the filter hides
    struct Settings {
        std::int32_t order = 0;
        SortingType direction{};
        Flags hidden{};
    };

    virtual Settings GetSettings() const = 0;
    virtual void Keep(const Settings& settings) = 0;
    virtual std::vector<SortItemParam> Orders() const = 0;
    virtual const char* FilterTag() const = 0;
    /// All that the filter leaves.
    virtual std::vector<Entry> Find(const Flags& hidden) const = 0;
    virtual Routine Ask(std::int32_t id, Callback accepted) const = 0;
    virtual void ShowChosen() = 0;

    /// Number and place of what the player owns of a category.
    static Entry EntryOf(std::int32_t category, std::int32_t id);

private:
    void ShowEntries();
    Routine CheckProc(std::int32_t id);

    std::vector<Entry> entries;
};

/// A choice whose order and filter a record of the device keeps.
template <class Record>
class SavedChoice : public ProfileChoice {
public:
    FIELDS_OF(ProfileChoice)

protected:
    virtual Record& Keeper() const = 0;
    Settings GetSettings() const override {
        return {Keeper().SortType(), Keeper().GetSortingType(), Keeper().FilterFlg()};
    }
    void Keep(const Settings& settings) override {
        Keeper().UpdateSortType(settings.order);
        Keeper().UpdateSortingType(settings.direction);
        Keeper().UpdateFilterFlg(settings.hidden);
    }
};

/// The player's titles.
class Honor : public SavedChoice<Saved::Honor> {
public:
    static constexpr const char* TAG = "Honor";

    Ref<HonorItem> honorItem; // the present one
    FIELDS_OF(SavedChoice, honorItem)

    std::int32_t& Chosen() const override;
    Words WordsOf(const Entry& entry) const override;

protected:
    Saved::Honor& Keeper() const override;
    std::vector<SortItemParam> Orders() const override;
    const char* FilterTag() const override { return "HonorFilterPopup"; }
    std::vector<Entry> Find(const Flags& hidden) const override;
    Routine Ask(std::int32_t id, Callback accepted) const override;
    void ShowChosen() override;
};

/// What the player's friends say for him before a battle. Also those that he doesn't own yet.
class AssistPhrase : public SavedChoice<Saved::AssistPhrase> {
public:
    static constexpr const char* TAG = "AssistPhrase";

    Ref<TextExpansion> Label; // the present one
    FIELDS_OF(SavedChoice, Label)

    std::int32_t& Chosen() const override;
    Words WordsOf(const Entry& entry) const override;

protected:
    Saved::AssistPhrase& Keeper() const override;
    std::vector<SortItemParam> Orders() const override;
    const char* FilterTag() const override { return "AssistPhraseFilterPopup"; }
    std::vector<Entry> Find(const Flags& hidden) const override;
    Routine Ask(std::int32_t id, Callback accepted) const override;
    void ShowChosen() override;
};

/// An entry of the list.
class ProfileChoiceNode : public IconBase {
public:
    Ref<TextExpansion> Id, Categry, Label;
    Ref<ButtonExpansion> CheckBox;
    Ref<GameObject> CheckIcon; // on the present one
    FIELDS_OF(IconBase, Id, Categry, Label, CheckBox, CheckIcon)

    void Show(const ProfileChoice::Entry& entry, const ProfileChoice::Words& words, bool isChosen, Callback choose);
};
