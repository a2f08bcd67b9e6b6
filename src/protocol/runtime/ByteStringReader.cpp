#include "protocol/runtime/ByteStringReader.hpp"

#include <stdexcept>

namespace Quillet::Runtime {

ByteStringReader::ByteStringReader(ByteString read)
    : bytes(read.Parts().size() > 1 ? ByteString(read.ToArray()) : std::move(read)),
      begin(bytes.Length() > 0 ? bytes.Parts().front().View().data() : nullptr), end(begin + bytes.Length()),
      position(begin) {}

void ByteStringReader::ThrowOutOfBytes() {
    throw std::out_of_range("out of bytes");
}

}
