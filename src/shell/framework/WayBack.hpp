#pragma once

#include "engine/core/Claim.hpp"
#include "engine/core/Routine.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "shell/framework/NvChangeSceneData.hpp"

#include <optional>
#include <string>
#include <vector>

class SceneBase;

/// A screen that is given something when it is opened. Others open again by their tag alone.
class ComesAgain {
public:
    virtual ~ComesAgain() = default;
    /// Sets it up for a player who comes back, as he leaves it now. Without it he comes back to the screen before.
    virtual Callback Again() const = 0;
};

/// The screens by which the player came to the present one, which is the last. Home is before all of them. None is
/// there twice, unless one of them wants him back: those before it stay. SceneRoot tells it of each change.
class WayBack : public SingletonComponent<WayBack> {
public:
    FIELDS()

    /// What the back button does: to the screen behind the present one, as the player left it.
    static void GoBack() { TapBackTo(Instance()->Behind()); }
    /// A tap that leads to any screen by which he came. Its `Setting` gets the record: whom he has looked at, for
    /// instance.
    static void TapBackTo(const std::string& sceneTag, const std::optional<NvChangeSceneData>& record = {});
    /// The same for a flow, as soon as nothing refuses it any more.
    static Routine GoBackTo(std::string sceneTag, std::optional<NvChangeSceneData> record = {});
    [[nodiscard]] static bool ChangeBackTo(const std::string& sceneTag,
                                           const std::optional<NvChangeSceneData>& record = {});
    std::string Behind() const;
    /// He came by this screen.
    bool Knows(const std::string& sceneTag) const;
    /// The present screen leads home.
    void BeginHere();

    /// While it is held, whatever screen is changed to is one to which he returns.
    Claim Return() { return Claim(returns); }
    bool IsReturn() const { return returns > 0; }

    void Leave(const SceneBase& scene);
    /// A plain screen was opened by its tag alone.
    void Reach(const SceneBase& scene, bool isPlain, bool isReturn);

private:
    struct Stop {
        std::string sceneTag;
        Callback setUp; // none where the player can't come back
    };

    /// The latest with this tag.
    std::vector<Stop>::iterator Find(const std::string& sceneTag);

    std::vector<Stop> stops;
    int returns = 0;
};
