#pragma once

#include "engine/core/Routine.hpp"
#include "protocol/messages/social/PresentMessages.hpp"

/// Presents as the server lists them, fetched page by page.
class PresentList {
public:
    using PresentBox = Zephyk::Api::PresentBox;

    const std::vector<PresentBox>& Loaded() const { return presents; }
    bool HasNext() const { return isNext; }
    void Clear() { *this = {}; }
    void Remove(std::int64_t presentBoxId);

    /// The one on which the first present lies that isn't loaded.
    std::int32_t NextPage() const { return nextPage; }
    template <class Reply>
    void Add(const Reply& reply) {
        isNext = reply.isNextPage != 0;
        pageSize = std::max(reply.pageSize, 1);
        const std::size_t before = presents.size();
        Add(reply.presentBoxList);
        nextPage = presents.size() > before ? PageBehind() : reply.page + 1;
    }

    // What a present says of itself, in words of the game or of the server
    static std::string TitleOf(const PresentBox& present);
    static std::string DescriptionOf(const PresentBox& present);
    /// Fetches the server's words.
    Routine LoadMessages() const;

private:
    /// Pages overlap when presents have come or gone meanwhile.
    void Add(const std::vector<PresentBox>& more);
    std::int32_t PageBehind() const { return std::int32_t(presents.size()) / pageSize + 1; }

    std::vector<PresentBox> presents;
    std::int32_t nextPage = 1, pageSize = 1;
    bool isNext = true;
};
