#include "core/io/SecureRandom.h"

#include "core/io/BinaryUtil.h"
#include "engine/base/Assert.h"

#include <bit>
#include <cstring>
#include <stdexcept>

#include <openssl/rand.h>

static std::string RandomBytes(size_t count)
{
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<uint8_t*>(bytes.data()), static_cast<int32_t>(count)) != 1)
        throw std::runtime_error("the system gives no random numbers");
    return bytes;
}

std::string SecureRandom::Hex(size_t byteCount)
{
    return Ombrine::BinaryUtil::ByteArrayToHex(RandomBytes(byteCount));
}

std::string SecureRandom::Text(size_t length, std::string_view alphabet)
{
    ASSERT(std::has_single_bit(alphabet.size()) && alphabet.size() <= 256, "some letters would be drawn more often");
    std::string text = RandomBytes(length);
    for (char& letter : text)
        letter = alphabet[static_cast<uint8_t>(letter) % alphabet.size()];
    return text;
}

int64_t SecureRandom::Id()
{
    uint64_t id = 0;
    std::memcpy(&id, RandomBytes(sizeof id).data(), sizeof id);
    return static_cast<int64_t>(id >> 1);
}
