#pragma once

#include "protocol/runtime/MessageTable.hpp"

/// The messages between the client and the agent server.
namespace Zephyk::Api {

using Quillet::Runtime::ErrorResponse;
using Quillet::Runtime::MessageList;
using Quillet::Runtime::MessageTable;
using Quillet::Runtime::Request;
using Quillet::Runtime::Response;

// The number is the limit in UTF-16 units.
using String2 = Quillet::Runtime::StringN<2>;
using String3 = Quillet::Runtime::StringN<3>;
using String7 = Quillet::Runtime::StringN<7>;
using String8 = Quillet::Runtime::StringN<8>;
using String10 = Quillet::Runtime::StringN<10>;
using String16 = Quillet::Runtime::StringN<16>;
using String30 = Quillet::Runtime::StringN<30>;
using String32 = Quillet::Runtime::StringN<32>;
using String50 = Quillet::Runtime::StringN<50>;
using String64 = Quillet::Runtime::StringN<64>;
using String100 = Quillet::Runtime::StringN<100>;
using String128 = Quillet::Runtime::StringN<128>;
using String256 = Quillet::Runtime::StringN<256>;
using String350 = Quillet::Runtime::StringN<350>;
using String500 = Quillet::Runtime::StringN<500>;
using String1000 = Quillet::Runtime::StringN<1000>;
using String1200 = Quillet::Runtime::StringN<1200>;
using String1500 = Quillet::Runtime::StringN<1500>;
using String5000 = Quillet::Runtime::StringN<5000>;

/// Opens most replies.
struct CommonResponse {
    std::int64_t serverTime = 0; // when the server sent the reply
    FIELDS(serverTime)
};

/// A response that only says that the command is done.
template <std::uint16_t COMMAND>
struct CommonOnlyResponse : Response<COMMAND> {
    CommonResponse common;
    FIELDS(common)
};

}
