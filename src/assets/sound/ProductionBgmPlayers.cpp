#include "assets/sound/ProductionBgmPlayers.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/sound/CueSheetWrapper.hpp"

void GachaBgmPlayer::Initialize() {
    CueSheetWrapper::RegisterCueSheet(SHEET, AssetHolderRoot::GetDownloadingStreamingPath(SHEET),
                                      AssetHolderRoot::GetDownloadingStreamingPath(CueSheetWrapper::BankOf(SHEET)),
                                      false);
}

void GachaBgmPlayer::OnDestroy() {
    SoundPlayer::OnDestroy();
    CueSheetWrapper::UnregisterCueSheet(SHEET);
}

void GachaBgmPlayer::Play() {
    Stop();
    playbackId = PlaySound(SHEET, 0);
}
