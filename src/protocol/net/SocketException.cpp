#include "protocol/net/SocketException.hpp"

#include <netdb.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <system_error>
#include <utility>

namespace Quillet::Runtime::IO {

namespace {

template <std::size_t COUNT>
int Translate(const std::array<std::pair<int, int>, COUNT>& table, int error, int otherwise) {
    const auto found = std::ranges::find(table, error, &std::pair<int, int>::first);
    return found == table.end() ? otherwise : found->second;
}

}

SocketException SocketException::FromErrno(int error) {
    static constexpr std::array CODES = std::to_array<std::pair<int, int>>({
        {EACCES, 10013},       {EINVAL, 10022},       {EMFILE, 10024},        {EAGAIN, 10035},    {EMSGSIZE, 10040},
        {EAFNOSUPPORT, 10047}, {EADDRINUSE, 10048},   {EADDRNOTAVAIL, 10049}, {ENETDOWN, 10050},  {ENETUNREACH, 10051},
        {ENETRESET, 10052},    {ECONNABORTED, 10053}, {ECONNRESET, 10054},    {ENOBUFS, 10055},   {ENOTCONN, 10057},
        {EPIPE, 10058},        {ETIMEDOUT, 10060},    {ECONNREFUSED, 10061},  {EHOSTDOWN, 10064}, {EHOSTUNREACH, 10065},
    });
    return {Translate(CODES, error, error), std::generic_category().message(error)};
}

SocketException SocketException::FromNameService(int error) {
    static constexpr std::array CODES = std::to_array<std::pair<int, int>>({
        {EAI_NONAME, 11001},
        {EAI_AGAIN, 11002},
        {EAI_FAIL, 11003},
        {EAI_NODATA, 11004},
    });
    return {Translate(CODES, error, 11003), gai_strerror(error)};
}

}
