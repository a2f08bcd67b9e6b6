#pragma once

#include "engine/core/Routine.hpp"
#include "protocol/runtime/AnyMessage.hpp"

#include <cstdint>
#include <optional>
#include <string>

class CommonDialog;

/// Why a request failed, as the player is told.
struct RequestError {
    std::string code;                   // such as "CR190001-4353"
    std::optional<std::int16_t> status; // of a refusal

    static RequestError NoReply(std::uint16_t command);
    static RequestError Refused(const Quillet::Runtime::AnyMessage& reply);
    /// With the number that the login road gives.
    static RequestError NoLogin(std::int32_t number);
    static RequestError Unknown() { return {"CR190002", {}}; }

    std::string Message() const;
    /// The servers no longer understand this version of the app.
    bool IsUpdateRequired() const;
    /// The login server no longer knows this device: the game has moved to another one.
    bool IsPlayedElsewhere() const;
};

/// Sets up a dialog that leads to the store, and nowhere else.
void AskForUpdate(CommonDialog& dialog);

/// Tells the player of the error, and ends when he has answered. Where a retry is possible he can choose it. Else he
/// returns to the title, which ends the routine that waits here too.
Routine ShowDefaultErrorDialog(RequestError error, bool isRetryable, Callback retry);
