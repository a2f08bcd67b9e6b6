#pragma once

#include <type_traits>

// A type names its fields once, with FIELDS, and its operations that a scene file may call once, with OPERATIONS.
// Everything that reads, writes or fills such a type visits these lists.

#define LIST_PARENS ()
#define LIST_EXPAND(...) LIST_EXPAND_2(LIST_EXPAND_2(LIST_EXPAND_2(LIST_EXPAND_2(__VA_ARGS__))))
#define LIST_EXPAND_2(...) LIST_EXPAND_1(LIST_EXPAND_1(LIST_EXPAND_1(LIST_EXPAND_1(__VA_ARGS__))))
#define LIST_EXPAND_1(...) LIST_EXPAND_0(LIST_EXPAND_0(LIST_EXPAND_0(LIST_EXPAND_0(__VA_ARGS__))))
#define LIST_EXPAND_0(...) __VA_ARGS__

// Two fields a round, since each round reads the whole list again: enough for 170.
#define FIELDS_EACH(field, ...)                                                                                        \
    visit(#field, self.field);                                                                                         \
    __VA_OPT__(FIELDS_NEXT(__VA_ARGS__))
#define FIELDS_NEXT(field, ...)                                                                                        \
    visit(#field, self.field);                                                                                         \
    __VA_OPT__(FIELDS_AGAIN LIST_PARENS(__VA_ARGS__))
#define FIELDS_AGAIN() FIELDS_EACH

// Inlined, so that a visitor's own state stays in registers: an encoder is ten times as fast.
#define FIELDS(...)                                                                                                    \
    template <class Self, class Visitor>                                                                               \
    [[gnu::always_inline]] static constexpr void VisitFields([[maybe_unused]] Self& self,                              \
                                                             [[maybe_unused]] Visitor&& visit) {                       \
        __VA_OPT__(LIST_EXPAND(FIELDS_EACH(__VA_ARGS__)))                                                              \
    }

#define FIELDS_OF(Base, ...)                                                                                           \
    template <class Self, class Visitor>                                                                               \
    [[gnu::always_inline]] static constexpr void VisitFields(Self& self, Visitor&& visit) {                            \
        Base::VisitFields(static_cast<std::conditional_t<std::is_const_v<Self>, const Base, Base>&>(self), visit);     \
        __VA_OPT__(LIST_EXPAND(FIELDS_EACH(__VA_ARGS__)))                                                              \
    }

#define OPERATIONS_EACH(operation, ...)                                                                                \
    visit(#operation, &Self::operation);                                                                               \
    __VA_OPT__(OPERATIONS_AGAIN LIST_PARENS(__VA_ARGS__))
#define OPERATIONS_AGAIN() OPERATIONS_EACH

#define OPERATIONS(...)                                                                                                \
    template <class Self, class Visitor>                                                                               \
    static void VisitOperations([[maybe_unused]] Visitor&& visit) {                                                    \
        __VA_OPT__(LIST_EXPAND(OPERATIONS_EACH(__VA_ARGS__)))                                                          \
    }

#define OPERATIONS_OF(Base, ...)                                                                                       \
    template <class Self, class Visitor>                                                                               \
    static void VisitOperations(Visitor&& visit) {                                                                     \
        Base::template VisitOperations<Self>(visit);                                                                   \
        __VA_OPT__(LIST_EXPAND(OPERATIONS_EACH(__VA_ARGS__)))                                                          \
    }
