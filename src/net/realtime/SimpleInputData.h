#pragma once
#include "core/ids.h"
#include "core/ids/net.h"
#include "engine/math/Math.h"

#include <array>

namespace TCPData {
// One frame's input in three bytes. From the lowest bit up: the stick (2 bits), the animation state (8) and the frame
// modulo 4096 (12).
class SimpleInputData {
public:
    using JoyStickDir = ids::TCPData_SimpleInputData_JoyStickDir;

    static constexpr size_t ByteSize = 3;
    using Bytes = std::array<uint8_t, ByteSize>;

    // Keeps only the horizontal direction of the stick. An animation state of -1 means none.
    SimpleInputData(Vec2 joystick, int32_t animationState, int32_t syncFrame);

    explicit SimpleInputData(Bytes bytes) : m_bytes(bytes) {}

    JoyStickDir JoyStick() const { return static_cast<JoyStickDir>(Bits() & 3); }

    Vec2 JoyStickDirection() const;
    int32_t AnimationState() const;

    int32_t SyncFrame() const { return Bits() >> 10 & 0xfff; }

    Bytes m_bytes;

private:
    int32_t Bits() const { return m_bytes[0] | m_bytes[1] << 8 | m_bytes[2] << 16; }
};
} // namespace TCPData
