#pragma once

namespace Quillet::Runtime::IO {

/// Lets a smart pointer hold what OpenSSL makes: `std::unique_ptr<BIO, FreeWith<BIO_free_all>>`.
template <auto FREE>
struct FreeWith {
    void operator()(auto* object) const { FREE(object); }
};

}
