#include "battle/netcode/commands/ByteStream.h"

#include "battle/ui/AnimationStateEnum.h"
#include "net/realtime/SimpleInputData.h"

#include <algorithm>

std::string_view ByteReader::ReadBytes(size_t count)
{
    if (count > m_rest.size())
        throw MalformedBytes("the bytes end inside a field");
    const std::string_view bytes = m_rest.substr(0, count);
    m_rest.remove_prefix(count);
    return bytes;
}

uint64_t ByteReader::ReadUnsigned(size_t width)
{
    const std::string_view bytes = ReadBytes(width);
    uint64_t value = 0;
    for (size_t i = 0; i < width; ++i)
        value |= uint64_t{static_cast<uint8_t>(bytes[i])} << (8 * i);
    return value;
}

std::string ByteReader::ReadString()
{
    uint64_t length = 0;
    for (int32_t shift = 0; shift < 32; shift += 7) {
        const uint64_t group = ReadUnsigned(1);
        length |= (group & 0x7f) << shift;
        if (group < 0x80)
            return std::string(ReadBytes(length));
    }
    throw MalformedBytes("the length of a string has too many bytes");
}

int32_t ByteReader::ReadCount(size_t smallestElement)
{
    const int32_t count = ReadInt32();
    if (count < 0 || static_cast<size_t>(count) > m_rest.size() / smallestElement)
        throw MalformedBytes("a count doesn't fit the remaining bytes");
    return count;
}

SyncSimulation::InputData ByteReader::ReadInputData()
{
    TCPData::SimpleInputData::Bytes bytes;
    std::ranges::copy(ReadBytes(bytes.size()), bytes.begin());
    const TCPData::SimpleInputData packed(bytes);
    const auto action = static_cast<AnimationState>(packed.AnimationState());
    const bool isValid = Ombrine::AnimationStateEnum::HasDuelButton(action);
    return {packed.JoyStickDirection(), isValid ? action : AnimationState::None, packed.SyncFrame()};
}

void ByteWriter::WriteUnsigned(uint64_t value, size_t width)
{
    for (size_t i = 0; i < width; ++i)
        bytes.push_back(static_cast<char>(value >> (8 * i)));
}

void ByteWriter::WriteString(std::string_view text)
{
    size_t length = text.size();
    for (; length >= 0x80; length >>= 7)
        WriteUnsigned(length | 0x80, 1);
    WriteUnsigned(length, 1);
    bytes += text;
}

void ByteWriter::WriteInputData(const SyncSimulation::InputData& input)
{
    const TCPData::SimpleInputData packed(input.joystickDir, static_cast<int32_t>(input.animationState),
                                          input.syncFrame);
    for (uint8_t byte : packed.m_bytes)
        WriteUnsigned(byte, 1);
}
