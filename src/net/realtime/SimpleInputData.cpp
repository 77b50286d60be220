#include "net/realtime/SimpleInputData.h"

#include "core/math/FloatCompare.h"

namespace TCPData {
SimpleInputData::SimpleInputData(Vec2 joystick, int32_t animationState, int32_t syncFrame)
{
    JoyStickDir direction = JoyStickDir::None;
    if (FloatCompare::LessThan(joystick.x, 0))
        direction = JoyStickDir::Left;
    else if (FloatCompare::GreaterThan(joystick.x, 0))
        direction = JoyStickDir::Right;
    const int32_t bits = static_cast<int32_t>(direction) | (animationState & 0xff) << 2 | (syncFrame & 0xfff) << 10;
    m_bytes = {uint8_t(bits), uint8_t(bits >> 8), uint8_t(bits >> 16)};
}

Vec2 SimpleInputData::JoyStickDirection() const
{
    if (JoyStick() == JoyStickDir::Left)
        return {-1, 0};
    return {JoyStick() == JoyStickDir::Right ? 1.0f : 0.0f, 0};
}

int32_t SimpleInputData::AnimationState() const
{
    const int32_t state = Bits() >> 2 & 0xff;
    return state == 0xff ? -1 : state;
}
} // namespace TCPData
