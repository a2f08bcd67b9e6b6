#pragma once

#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/CommonGage.hpp"

/// Does some work step by step, one in each frame, and shows how far it is. The player can only watch.
class LoadProgress : public DialogBase {
public:
    static constexpr const char* TAG = "LoadProgress";

    enum class LoadType { Load, Download, Connect };

    class IProgressWork {
    public:
        virtual ~IProgressWork() = default;
        virtual LoadType GetLoadType() const = 0;
        virtual bool IsDone() const = 0;
        /// Does the next step. Returns how much is done then, from 0 to 1.
        virtual float DoWork() = 0;
    };

    Ref<CommonGage> playerGauge;
    Ref<TextExpansion> progressText, loadtypeText;
    FIELDS_OF(DialogBase, playerGauge, progressText, loadtypeText)

    /// Refused while another work runs.
    void StartWork(std::shared_ptr<IProgressWork> work, CallbackOf<LoadProgress&> onEnded);
    void Close();
    void Dispose() override;

private:
    Routine WorkInProgress(std::shared_ptr<IProgressWork> work, CallbackOf<LoadProgress&> onEnded);
    Routine CloseProc();
    void UpdateView(float rate);

    bool isInProgress = false;
};
