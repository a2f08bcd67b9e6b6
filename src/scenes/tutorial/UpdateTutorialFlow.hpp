#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/framework/SceneRoot.hpp"

/// Comes where an update brings a group of new lessons. None has any yet: it is over as soon as it has begun.
class UpdateTutorialFlow : public SceneBase {
public:
    static constexpr const char* TAG = "UpdateTutorialFlow";

    using SceneBase::Setting;
    void Setting(int newGroupId) { groupId = newGroupId; }
    int GroupId() const { return groupId; }

protected:
    void DoneStart() override {
        SceneBase::DoneStart();
        SceneRoot::Instance()->CloseScene(this);
    }

private:
    int groupId = -1;
};
