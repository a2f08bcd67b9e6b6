#pragma once

#include "engine/core/GameObject.hpp"
#include "engine/core/SingletonComponent.hpp"

/// Says whose connection fails, while two players fight.
class CommunicationViewManager : public SingletonComponent<CommunicationViewManager> {
public:
    Ref<GameObject> playerTeam, enemyTeam;
    FIELDS(playerTeam, enemyTeam)

    void Start() override;
    void Update() override;

private:
    bool isWarning = false;
};
