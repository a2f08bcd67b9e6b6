#pragma once

#include "engine/math/Fields.hpp"

#include <concepts>
#include <cstdint>

namespace Quillet::Runtime {

// Every message is a plain struct over one of these, with its fields in wire order, named once:
//
//     struct SellItemRequest : Request<0x101A> {
//         std::uint8_t itemType = 0;
//         std::int32_t itemId = 0, itemNum = 0;
//         std::int64_t nonce = 0;
//         FIELDS(itemType, itemId, itemNum, nonce)
//     };
//
// Its wire and JSON forms follow from that. Records nested in messages are plain structs without a base.

template <std::uint16_t COMMAND>
struct Request {
    static constexpr std::uint16_t CmdId = COMMAND;

    std::int64_t timestamp = 0; // a sequence number, in spite of its name
    FIELDS()
};

template <std::uint16_t COMMAND>
struct Response {
    static constexpr std::uint16_t CmdId = COMMAND;

    std::int64_t timestamp = 0;
    std::int16_t resultStatus = 0; // 0 means success
    FIELDS()
};

/// Comes in place of the response when the command failed. It never has fields.
template <std::uint16_t COMMAND>
struct ErrorResponse : Response<COMMAND> {};

template <class T>
concept MessageType = requires(const T& message) {
    { T::CmdId } -> std::convertible_to<std::uint16_t>;
    { message.timestamp } -> std::convertible_to<std::int64_t>;
};

template <class T>
concept ResponseType = MessageType<T> && requires(const T& message) {
    { message.resultStatus } -> std::convertible_to<std::int16_t>;
};

template <class T>
concept ErrorResponseType = ResponseType<T> && std::derived_from<T, ErrorResponse<T::CmdId>>;

template <class T>
concept RequestType = MessageType<T> && !ResponseType<T>;

}
