#pragma once

#include "engine/core/Rows.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "scenes/gacha/GachaPacks.hpp"
#include "scenes/gacha/GachaResultItem.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/WayBack.hpp"

/// All that a draw has brought, and the way to the next one.
class GachaResult : public SceneBase, public ComesAgain {
public:
    static constexpr const char* TAG = "GachaResult";

    Ref<GameObject> grid;
    Ref<GachaResultItem> resultItem; // the others are copies
    Ref<GachaResultItem> cardItem;   // in its place for who comes alone
    Ref<GachaPacks> packs;
    std::array<Ref<ButtonExpansion>, 2> notices; // that the law asks for
    Ref<ButtonExpansion> tapButton;              // for new players, whom somebody leads on
    FIELDS_OF(SceneBase, grid, resultItem, cardItem, packs, notices, tapButton)
    OPERATIONS(OnClickDownLeft, OnClickDownRight)

    /// In the opener's onLoad.
    void Setup(std::int32_t seriesId, const Zephyk::Api::ExecuteGashaResponse& drawn);
    void SetUpScene() override;
    Callback Again() const override;
    Routine Load() override;

    void OnClickDownLeft();
    void OnClickDownRight();

    /// It still tells what the draw has brought; whoever guides a new player goes on after that.
    bool shouldWaitTutorial = true;

protected:
    void DoneStart() override;

private:
    void ShowCharacters();
    Routine CoDoneStart();
    void GoToTop();

    Rows<GachaResultItem> items;
    std::int32_t gashaSeriesId = -1;
    std::optional<Zephyk::Api::ExecuteGashaResponse> response; // none for who comes back
    std::vector<Zephyk::Api::GashaInfo> gashaInfoList;
};
