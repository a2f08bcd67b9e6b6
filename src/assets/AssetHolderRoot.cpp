#include "assets/AssetHolderRoot.hpp"

#include "assets/sound/BgmPlayer.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"

#include <array>
#include <deque>

using Tag = CommonHolder::AssetTags;

Routine AssetHolderRoot::LoadLanguageProc() {
    commonHolder->SetLocalizeDataInitialize(false);
    commonHolder->DisposeHolder(Tag::LocalLangage);
    co_yield commonHolder->AddLocalLanguageProc(LanguageMasterData::ViewLanguage());
    constexpr std::array TAGS{Tag::Langage, Tag::FontData, Tag::LocalizeSpriteData, Tag::LocalizeBattleSpriteData,
                              Tag::Loading};
    std::array<Answer, TAGS.size() + 2> loaded;
    for (std::size_t i = 0; i < TAGS.size(); i++) {
        commonHolder->DisposeHolder(TAGS[i]);
        commonHolder->AddAsset(TAGS[i], loaded[i].Hand());
    }
    titleHolder->DisposeAll(true);
    titleHolder->AddAsset(0, loaded[TAGS.size()].Hand());
    commonHolder->AddAsset(Tag::BgSetting, loaded.back().Hand()); // the title stands before one, too
    for (const Answer& answer : loaded)
        co_yield answer;
    commonHolder->SetLocalizeDataInitialize(true);
}

Routine AssetHolderRoot::LoadCommonAssetsProc() {
    std::vector<Tag> tags = CommonHolder::ItemIconTags();
    tags.insert(tags.begin(), {Tag::Loading, Tag::MenuIcon, Tag::SkillIcon});
    std::deque<Answer> loaded;
    for (const Tag tag : tags)
        commonHolder->AddAsset(tag, loaded.emplace_back().Hand());
    commonHolder->AddBundle(Tag::AbilityData, loaded.emplace_back().Hand());
    for (const std::string& path : CacheHolder::NeedInitialPaths())
        cacheHolder->AddBundle(path, loaded.emplace_back().Hand());
    for (const BgmState music : {BgmState::Story, BgmState::Result}) // no screen waits for its music later
        for (const std::string& sheet = BgmPlayer::CueSheetOf(music);
             const std::string& file : {sheet, CueSheetWrapper::BankOf(sheet)})
            StartCoroutine(StreamingLoading(file, loaded.emplace_back().Hand()));
    for (const Answer& answer : loaded)
        co_yield answer;
}

void AssetHolderRoot::DisposeAllHolder() {
    for (HolderBase* const holder : GetGameObject().GetInChildren<HolderBase>(true))
        holder->DisposeAll(true);
}

Routine AssetHolderRoot::ResetProc() {
    StopLoadCoroutine();
    DisposeAllHolder();
    for (const std::string& cueSheet : std::exchange(cueSheets, {}))
        CueSheetWrapper::UnregisterCueSheet(cueSheet);
    loader->DisposePoolAssetBundle();
    commonHolder->SetLocalizeDataInitialize(false);
    commonHolder->DisposeHolder(Tag::LocalLangage);
    co_yield commonHolder->AddLocalLanguageProc(LanguageMasterData::ViewLanguage());
    co_yield loader->UnloadAsset();
}

void AssetHolderRoot::StopLoadCoroutine() {
    loader->StopAllCoroutines();
    for (HolderBase* const holder : GetGameObject().GetInChildren<HolderBase>(true))
        holder->StopAllCoroutines();
}

Routine AssetHolderRoot::StreamingLoading(std::string path, Callback onFinish, bool isStreamingAsset) {
    if (!isStreamingAsset)
        co_yield loader->StreamingLoading(path);
    onFinish();
}

Routine AssetHolderRoot::AddCueSheetProc(std::string cueSheet, bool withAwb) {
    const std::string bank = withAwb ? CueSheetWrapper::BankOf(cueSheet) : "";
    co_yield StreamingLoading(cueSheet);
    co_yield StreamingLoading(bank);
    if (const std::string path = GetDownloadingStreamingPath(cueSheet); !path.empty()) {
        co_yield CueSheetWrapper::LoadCueSheet(cueSheet, path, withAwb ? GetDownloadingStreamingPath(bank) : "");
        cueSheets.insert(cueSheet);
    }
}

Routine AssetHolderRoot::AddCueSheetOfAppProc(std::string cueSheet) {
    co_yield CueSheetWrapper::LoadCueSheet(cueSheet, cueSheet + ".acb", "");
    cueSheets.insert(cueSheet);
}

std::string AssetHolderRoot::GetDownloadingStreamingPath(const std::string& path, bool isStreamingAsset) {
    if (isStreamingAsset)
        return path;
    const std::string fullPath = Saves().streamingPath.GetFullPath(path);
    if (fullPath.empty())
        Log("AssetHolderRoot", "streaming file never fetched: " + path);
    return fullPath;
}
