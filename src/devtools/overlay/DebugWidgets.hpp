#pragma once

#include "engine/core/Component.hpp"
#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

#include <deque>

/// How many frames a second there are.
class StatisticsDrawer : public Component {
public:
    Ref<TextExpansion> textComp;
    float intervalTime = 0.5f; // seconds
    FIELDS(textComp, intervalTime)

    void Update() override;

private:
    int frameCount = 0;
    double prevTime = 0;
};

/// A bar for each of the last frames. Those that took too long for 60 a second are red, and rise above the line.
class DebugFrameValueVisualizer : public Graphic {
public:
    FIELDS_OF(Graphic)

    void Add(float milliseconds);

protected:
    void FillMesh(Mesh& mesh) const override;

private:
    std::deque<float> frames; // the newest last
};

/// How long the main thread works on a frame, whatever the frame rate is: 16 ms are all there is at 60 frames a second.
class DebugLPLoadKeeper : public Component {
public:
    Ref<TextExpansion> text;
    Ref<DebugFrameValueVisualizer> bars;
    FIELDS(text, bars)

    void Update() override;

private:
    double lastWork = 0; // of the thread since it began, in milliseconds
    std::vector<double> frames;
};

class DebugMemoryGage : public Component {
public:
    Ref<Image> useGage; // as wide as the part that is used
    Ref<TextExpansion> mainText, perText;
    FIELDS(useGage, mainText, perText)

    /// In megabytes.
    void UpdateUseMemory(float value);
    void UpdateActiveMemory(float value);

private:
    void UpdateGage() const;

    float useMemory = 0, activeMemory = 0;
};

/// How long a screen took to come, and how long it was there.
class DebugSceneWatch : public Component {
public:
    Ref<TextExpansion> loadTimeText, sceneTimeText;
    FIELDS(loadTimeText, sceneTimeText)

    void StartLoadWatch(std::string name);
    void EndLoadWatch() const;
    void StartSceneWatch();
    void EndSceneWatch() const;

private:
    void Show(TextExpansion& text, const std::string& name, double since) const;

    std::string sceneName;
    double loadTime = 0, sceneTime = 0; // when they began
};

/// The last lines of something.
class DebugHistoryView : public Component {
public:
    Ref<TextExpansion> text;
    FIELDS(text)

protected:
    void ShowLines(const std::deque<std::string>& lines) const;
};

/// What was loaded last, and which commands the server has answered. The newest stand below.
class DebugAssetLoadHistoryView : public DebugHistoryView {
public:
    FIELDS_OF(DebugHistoryView)

    void AddHistory(bool isDl, const std::string& path, double loadSec) { Add(isDl ? "DL" : "Load", path, loadSec); }
    void AddConnect(std::int32_t cmd, double loadSec) { Add("Connect", std::to_string(cmd), loadSec); }

private:
    void Add(const std::string& what, const std::string& name, double seconds);

    std::deque<std::string> list;
};

/// What has gone wrong last. The newest stands above.
class DebugErrorHistoryView : public DebugHistoryView {
public:
    FIELDS_OF(DebugHistoryView)

    /// Of all that the log has, with the newest last.
    void Show(std::deque<std::string> errors) const;
};
