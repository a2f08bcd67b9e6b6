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

    std::int32_t NextPage() const { return nextPage; }
    template <class Reply>
    void Add(const Reply& reply) {
        isNext = reply.isNextPage != 0;
        nextPage = reply.page + 1;
        Add(reply.presentBoxList);
    }

    // What a present says of itself, in words of the game or of the server
    static std::string TitleOf(const PresentBox& present);
    static std::string DescriptionOf(const PresentBox& present);
    /// Fetches the server's words.
    Routine LoadMessages() const;

private:
    /// Pages overlap when presents have come or gone meanwhile.
    void Add(const std::vector<PresentBox>& more);

    std::vector<PresentBox> presents;
    std::int32_t nextPage = 1;
    bool isNext = true;
};
