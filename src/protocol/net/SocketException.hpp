#pragma once

#include <stdexcept>

namespace Quillet::Runtime::IO {

/// What the platform's sockets and its name service report.
class SocketException : public std::runtime_error {
public:
    // The numbers that error codes and logs show are the same on all platforms.
    static constexpr int CONNECTION_RESET = 10054;
    static constexpr int TIMED_OUT = 10060;
    static constexpr int CONNECTION_REFUSED = 10061;
    static constexpr int HOST_UNREACHABLE = 10065;

    SocketException(int code, const std::string& message) : std::runtime_error(message), code(code) {}

    static SocketException FromErrno(int error);
    static SocketException FromNameService(int error);

    int Code() const { return code; }

private:
    int code;
};

}
