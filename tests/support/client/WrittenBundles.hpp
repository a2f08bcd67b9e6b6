#pragma once

#include "content/Bundles.hpp"
#include "shell/downloads/NvAssetBundleManager.hpp"

/// Takes bundles from the content as it is written, as if they lay on the device, until it is told of a data server.
class WrittenBundles : public NvAssetBundleManager {
public:
    /// They are there once `Catalog` is.
    void Use(const Content& content);

protected:
    Routine TryProc(std::shared_ptr<Transfer> transfer) override;
    bool IsCached(const std::string& name) const override;

private:
    bool IsInUse() const;
    Routine ReadProc(std::shared_ptr<Transfer> transfer);

    std::unique_ptr<const Bundles> bundles;
};
