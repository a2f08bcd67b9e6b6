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
Reply PageOf(const std::vector<Entry>& list, std::uint8_t page, std::vector<Entry> Reply::* field) {
    const std::size_t lastPage = std::max<std::size_t>(1, (list.size() + PAGE_SIZE - 1) / PAGE_SIZE);
    if (page == 0 || page > lastPage)
        throw Refusal{StatusCode::ILLEGAL_API_REQ_LIST_PAGE};
    const auto begin = list.begin() + std::ptrdiff_t((page - 1) * PAGE_SIZE);

    Reply reply;
    reply.page = page;
    reply.pageSize = PAGE_SIZE;
    reply.lastPage = static_cast<std::uint8_t>(lastPage);
    (reply.*field).assign(begin, begin + std::min<std::ptrdiff_t>(PAGE_SIZE, list.end() - begin));
    return reply;
}

}
