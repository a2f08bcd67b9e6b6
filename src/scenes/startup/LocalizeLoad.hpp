#pragma once

#include "shell/framework/SceneBase.hpp"

/// Finds the servers and their newest design tables, and loads what the title needs of them. Begins anew when the
/// player has chosen another language.
class LocalizeLoad : public SceneBase {
public:
    static constexpr const char* TAG = "LocalizeLoad";

    std::string nextTag; // a screen past the title
    Ref<GameObject> loading;
    FIELDS_OF(SceneBase, nextTag, loading)

    void SceneActive(bool isActive, bool isAdditube) override;
    void Update() override;

protected:
    void DoneStart() override;

private:
    Routine LoadingProc();
    Routine KnowPlayerProc();
};
