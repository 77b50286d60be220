#include "core/io/SecureKey.h"
#include "net/web/WebBody.h"

#include <cstdlib>
#include <random>

#include <gtest/gtest.h>

TEST(WebBody, ChecksumHoldsLengthAndCrc)
{
    EXPECT_EQ(WebBody::FromJson("123456789", nullptr).Checksum(), " 9 3421780262 ");
}

TEST(WebBody, LongTextIsCompressedBeforeItIsEncrypted)
{
    const SecureKey cipher{std::string(32, 'a'), std::string(32, 'b')};
    for (const size_t size : {0, 999, 1000, 100000}) {
        SCOPED_TRACE(size);
        const std::string text(size, 'x');
        const WebBody body = WebBody::FromJson(text, &cipher);
        ASSERT_EQ(body.isCompressed, size >= 1000);
        std::string plain;
        ASSERT_TRUE(SecureKey::Decrypt(body.data, cipher.encryptionKey, cipher.iv, plain));
        if (body.isCompressed) {
            EXPECT_TRUE(plain.starts_with("\x1f\x8b"));
            plain = WebBody::DeCompressBytes(plain).value_or("damaged");
        }
        EXPECT_EQ(plain, text);
    }
}

TEST(WebBody, DamagedOrOversizedStreamsAreRefused)
{
    const std::string text(50000, 'x');
    const std::string packed = WebBody::FromJson(text, nullptr).data;
    EXPECT_TRUE(WebBody::DeCompressBytes(packed, text.size()));
    EXPECT_FALSE(WebBody::DeCompressBytes(packed, text.size() - 1));
    for (size_t length = 0; length < packed.size(); ++length)
        EXPECT_FALSE(WebBody::DeCompressBytes(packed.substr(0, length))) << length;

    // A change to the stream's time stamp does no harm, but no change may yield another text.
    const char* seed = std::getenv("FUZZ_SEED");
    std::mt19937 dice(seed ? std::atoi(seed) : 1);
    for (int round = 0; round < 300; ++round) {
        std::string mutated = packed;
        mutated[dice() % mutated.size()] = char(dice());
        EXPECT_TRUE(WebBody::DeCompressBytes(mutated).value_or(text) == text) << round;
    }

    const std::string shortText = "aaaaaaaaaabbbbbbbbbbaaaaaaaaaa";
    const std::string shortPacked = WebBody::FromJson(shortText + std::string(1000, ' '), nullptr).data;
    const std::string unpacked = WebBody::DeCompressBytes(shortPacked).value();
    for (size_t place = 0; place < shortPacked.size(); ++place) {
        for (int value = 0; value < 256; ++value) {
            std::string mutated = shortPacked;
            mutated[place] = char(value);
            EXPECT_TRUE(WebBody::DeCompressBytes(mutated).value_or(unpacked) == unpacked) << place << " " << value;
        }
    }
}
