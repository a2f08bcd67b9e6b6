#pragma once

#include "protocol/runtime/ByteString.hpp"

#include <memory>
#include <random>

/// Changes sound replies of the agent server into such as no sane server sends: numbers at their limits, ids of
/// nothing, lists cut and doubled, texts that name screens, files and addresses. What is left can still be read.
class WrongReplies {
public:
    explicit WrongReplies(unsigned seed) : random(std::make_shared<std::mt19937>(seed)) {}

    Quillet::Runtime::ByteString operator()(const Quillet::Runtime::ByteString& reply) const;

private:
    std::shared_ptr<std::mt19937> random; // of all copies
};
