#pragma once

class SceneBase;

/// Whoever waits long for a screen sees that the game is at work, whatever it does there in how many steps. What the
/// screen asks meanwhile has no sign over it.
class WaitingSign {
public:
    explicit WaitingSign(const Ref<SceneBase>& scene);
    WaitingSign(const WaitingSign&) = delete;
    WaitingSign& operator=(const WaitingSign&) = delete;
    ~WaitingSign();

private:
    const RoutineHandle showing;
};
