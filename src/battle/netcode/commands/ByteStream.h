#pragma once
// The encoding of net commands and replay files. Numbers are little-endian, a flag is one byte, and a string is its
// length in groups of seven bits, the lowest first, followed by its bytes.
#include "battle/netcode/loop/InputData.h"

#include <stdexcept>
#include <string>

// Thrown for bytes that don't hold what the format asks for.
struct MalformedBytes : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Reads fields from bytes that it doesn't own. A read throws MalformedBytes when the bytes end inside the field.
class ByteReader {
public:
    explicit ByteReader(std::string_view bytes) : m_rest(bytes) {}

    bool IsAtEnd() const { return m_rest.empty(); }

    std::string_view ReadBytes(size_t count);

    int32_t ReadInt32() { return static_cast<int32_t>(ReadUnsigned(4)); }

    int64_t ReadInt64() { return static_cast<int64_t>(ReadUnsigned(8)); }

    // Only 1 is true.
    bool ReadBool() { return ReadUnsigned(1) == 1; }

    std::string ReadString();

    // Reads the length of a list, and throws unless the remaining bytes can hold that many elements of this size.
    int32_t ReadCount(size_t smallestElement);

    // Reads a packed input. Its frame is known only modulo 4096. An action without a button, which only a forged client
    // can send, reads as no action: the fight needs the frame's input all the same.
    SyncSimulation::InputData ReadInputData();

private:
    uint64_t ReadUnsigned(size_t width);

    std::string_view m_rest;
};

// Appends fields to `bytes`.
class ByteWriter {
public:
    void WriteInt32(int32_t value) { WriteUnsigned(value, 4); }

    void WriteInt64(int64_t value) { WriteUnsigned(value, 8); }

    void WriteBool(bool value) { WriteUnsigned(value, 1); }

    void WriteString(std::string_view text);
    void WriteInputData(const SyncSimulation::InputData& input);

    std::string bytes;

private:
    void WriteUnsigned(uint64_t value, size_t width);
};
