#pragma once
#include "battle/netcode/commands/ByteStream.h"

#include <bit>

namespace Ombrine {
// Puts a vector into a net command as three floats, in the order x, y, z.
struct TCPMarshaller {
    static void WriteVector3(ByteWriter& writer, Vec3 vector)
    {
        for (float part : {vector.x, vector.y, vector.z})
            writer.WriteInt32(std::bit_cast<int32_t>(part));
    }

    // Throws MalformedBytes.
    static Vec3 ReadVector3(ByteReader& reader)
    {
        Vec3 vector;
        for (float* part : {&vector.x, &vector.y, &vector.z})
            *part = std::bit_cast<float>(reader.ReadInt32());
        return vector;
    }
};
} // namespace Ombrine
