#pragma once

#include "engine/core/Callback.hpp"

#include <optional>

/// An answer that brings a value, or nothing when it never comes:
///
///     AnswerOf<GetPlayerStatusResponse> status;
///     co_yield ClientRequest::GetPlayerStatus(status.Hand());
///     if (status)
///         Show(*status);
template <class T>
class AnswerOf {
public:
    auto Hand() {
        return Free([value = value, come = answer.Hand()](const T& given) {
            *value = given;
            come();
        });
    }
    bool KeepWaiting() const { return answer.KeepWaiting(); }

    explicit operator bool() const { return value->has_value(); }
    T& operator*() const { return **value; }
    T* operator->() const { return &**value; }

private:
    Answer answer;
    std::shared_ptr<std::optional<T>> value = std::make_shared<std::optional<T>>();
};
