#include "shell/downloads/AssetDownloadFlow.hpp"

#include "data/DataBaseRoot.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "shell/chrome/LoadHold.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/downloads/DownloadSizeChecker.hpp"
#include "shell/downloads/MasterDataLoader.hpp"

#include <algorithm>

std::string AssetDownloadFlow::GetSizeFormatText(std::int64_t bytes) {
    constexpr std::int64_t KILO = 1 << 10, MEGA = 1 << 20, GIGA = 1 << 30;
    const auto text = [bytes](std::int64_t unit, const char* id) {
        return std::to_string(std::max<std::int64_t>(bytes / unit, 1)) + Localized(id);
    };
    return bytes >= GIGA ? text(GIGA, "CMN_0652") : bytes >= MEGA ? text(MEGA, "CMN_0651") : text(KILO, "CMN_0650");
}

Routine AssetDownloadFlow::AllAssetBundleLoadCheck(Callback onFinishNo, Callback onFinishYes, bool isTutorial) {
    constexpr int CHECK_FRAMES = 90;
    const auto bundles = std::make_shared<DownloadSizeChecker>(CHECK_FRAMES);
    {
        const LoadHold load;
        co_yield Question::In<LoadProgress>([bundles](LoadProgress& dialog) {
            dialog.SetCheckReturnTitle(false);
            dialog.StartWork(bundles, Free([](LoadProgress& done) { done.Close(); }));
        });
    }
    const std::int64_t size = bundles->Result() + DataBaseRoot::Instance()->MasterData->loader->GetDLSize();
    if (size <= 0) {
        if (!isTutorial)
            co_yield Question::Notice(Localized("OPT_0407"));
        onFinishNo();
        co_return;
    }
    const Question download = Question::YesNo(Localized("TIT_0420", {GetSizeFormatText(size)}));
    co_yield download;
    (download.IsYes() ? onFinishYes : onFinishNo)();
}
