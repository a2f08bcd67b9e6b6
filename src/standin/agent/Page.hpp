#pragma once

#include "protocol/runtime/Wire.hpp"
#include "standin/Refusal.hpp"
#include "standin/StatusCode.hpp"

#include <algorithm>
#include <vector>

namespace StandIn {

inline constexpr std::size_t PAGE_SIZE = 30;

/// How many of the next entries go on one page: as many as it may have, and no more than a packet takes.
template <class Entry>
std::size_t FitOnPage(const std::vector<Entry>& list, std::size_t begin, std::size_t pageSize) {
    constexpr std::size_t ROOM = 4900; // in bytes; the frames and the reply's other fields take the rest
    std::size_t count = 0;
    for (std::size_t bytes = 0; count < pageSize && begin + count < list.size(); count++) {
        Quillet::Runtime::WireWriter entry;
        entry.Write(list[begin + count]);
        bytes += entry.Take().size();
        if (bytes > ROOM && count > 0)
            break;
    }
    return count;
}

/// A reply that carries one page of a list. Pages count from 1, and an empty list has one.
template <class Reply, class Entry>
Reply PageOf(const std::vector<Entry>& list, std::uint8_t page, std::vector<Entry> Reply::* field,
             std::size_t pageSize = PAGE_SIZE) {
    std::vector<std::size_t> begins{0}; // of all pages
    for (std::size_t end = FitOnPage(list, 0, pageSize); end < list.size(); end += FitOnPage(list, end, pageSize))
        begins.push_back(end);
    if (page == 0 || page > begins.size())
        throw Refusal{StatusCode::ERROR_ILLEGAL_API_REQ_LIST_PAGE};
    const std::size_t begin = begins[page - 1U];

    Reply reply;
    reply.page = page;
    reply.pageSize = std::int16_t(pageSize);
    reply.lastPage = static_cast<std::uint8_t>(begins.size());
    const auto first = list.begin() + std::ptrdiff_t(begin);
    (reply.*field).assign(first, first + std::ptrdiff_t(FitOnPage(list, begin, pageSize)));
    return reply;
}

}
