#pragma once

#include "standin/Refusal.hpp"
#include "standin/StatusCode.hpp"

#include <algorithm>
#include <vector>

namespace StandIn {

/// Few enough for a packet of the longest records.
inline constexpr std::size_t PAGE_SIZE = 30;

/// A reply that carries one page of a list. Pages count from 1, and an empty list has one.
template <class Reply, class Entry>
Reply PageOf(const std::vector<Entry>& list, std::uint8_t page, std::vector<Entry> Reply::* field,
             std::size_t pageSize = PAGE_SIZE) {
    const std::size_t lastPage = std::max<std::size_t>(1, (list.size() + pageSize - 1) / pageSize);
    if (page == 0 || page > lastPage)
        throw Refusal{StatusCode::ERROR_ILLEGAL_API_REQ_LIST_PAGE};
    const auto begin = list.begin() + std::ptrdiff_t((page - 1) * pageSize);

    Reply reply;
    reply.page = page;
    reply.pageSize = std::int16_t(pageSize);
    reply.lastPage = static_cast<std::uint8_t>(lastPage);
    (reply.*field).assign(begin, begin + std::min(std::ptrdiff_t(pageSize), list.end() - begin));
    return reply;
}

}
