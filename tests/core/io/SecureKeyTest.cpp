/*
 * Checks the AES encryption of texts, the digests and the reading of notices. Keys and start
 * values are hexadecimal text, and encrypted data travels as Base64. Each form of Decrypt reports
 * failure in its own way: the one with an output argument returns false and hands back the input,
 * the one that takes a cipher returns an empty optional. Expected texts are written out, so a
 * change that still decrypts its own output but no longer agrees with other programs is noticed.
 */
#include "core/io/BinaryUtil.h"
#include "core/io/SecureKey.h"
#include "tests/CpuStopwatch.h"

#include <stdexcept>

#include <gtest/gtest.h>

// 32 hexadecimal digits are the 16 bytes of an AES-128 key; the start value has one block, also 16
// bytes.
static const std::string KeyText = "000102030405060708090A0B0C0D0E0F", StartText = "0f0e0d0c0b0a09080706050403020100";

TEST(SecureKey, EncryptsAsOthersDo)
{
    struct Case {
        const char* what;
        std::string plain, key, text;
    };

    // The 18 characters of the first text need a second block, which padding fills to 32 bytes.
    // The doubled key has 32 bytes and so selects AES-256. An empty text stays empty, although
    // padding would turn it into a whole block.
    const Case cases[] = {
        {"two blocks", "Hello, fighter! 16", KeyText, "nRt0CXsh39veej6c6GDH800t14o3fpL1JuyJRlO/Rns="},
        {"a long key", "x", KeyText + KeyText, "EU99Id2dQlrzFpivEu/+lQ=="},
        {"nothing", "", KeyText, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(SecureKey::Encrypt(c.plain, c.key, StartText), c.text);
        std::string decrypted;
        EXPECT_TRUE(SecureKey::Decrypt(c.text, c.key, StartText, decrypted));
        EXPECT_EQ(decrypted, c.plain);
    }
    // One byte is no valid key length. Encrypt throws here, whereas Decrypt below answers false to
    // a missing key.
    EXPECT_THROW(SecureKey::Encrypt("x", "00", StartText), std::invalid_argument);
}

TEST(SecureKey, LeavesWhatItCantDecrypt)
{
    const std::string text = SecureKey::Encrypt("secret", KeyText, StartText);

    struct Case {
        const char* what;
        std::string text, key, start;
    };

    // Each case fails at a different step. "AAAA" is valid Base64 but yields 3 bytes instead of a
    // multiple of 16. The wrong key is noticed by the padding alone, which a few wrong keys would
    // pass by chance; with these fixed values the outcome stays the same in each run.
    const Case cases[] = {
        {"no Base64", "no Base64!", KeyText, StartText},
        {"padding in the middle", "ab==abcd", KeyText, StartText},
        {"half a block", "AAAA", KeyText, StartText},
        {"another key", text, StartText, StartText},
        {"no key", text, "", StartText},
        {"no start value", text, KeyText, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        std::string decrypted;
        EXPECT_FALSE(SecureKey::Decrypt(c.text, c.key, c.start, decrypted));
        EXPECT_EQ(decrypted, c.text);
    }
}

TEST(SecureKey, UsesTheSessionsCipher)
{
    // A struct with these two members is enough, whatever its type. The null pointer needs that
    // type too, so that the same overload is chosen.
    const struct {
        std::string secretKey, aesInitialVector;
    } cipher{KeyText, StartText}, *none = nullptr;

    const std::string text = SecureKey::Encrypt("body", &cipher);
    EXPECT_EQ(SecureKey::Decrypt(text, &cipher), "body");
    EXPECT_EQ(SecureKey::Decrypt("body", &cipher), std::nullopt);
    // Without a cipher the text passes through unencrypted in both directions.
    EXPECT_EQ(SecureKey::Encrypt("body", none), "body");
    EXPECT_EQ(SecureKey::Decrypt("body", none), "body");
}

TEST(SecureKey, WritesDigestsAndReadsNotices)
{
    // CalculateMD5 writes capitals, unlike BinaryUtil::GetMd5. GetKeyHexString writes the code of
    // each character in lower case, so the "0" becomes 30 and the "Z" 5a.
    EXPECT_EQ(SecureKey::CalculateMD5("Señor"), "4A99257F63AB2DF97715904604E251FE");
    EXPECT_EQ(SecureKey::GetKeyHexString("0123456789abcdeZ"), "3031323334353637383961626364655a");
    const std::string notice = "eyJFbmdsaXNoIjoiSGVsbG8iLCJLb3JlYW4iOiJ4In0=";
    EXPECT_EQ(SecureKey::GetMessage(notice, "English"), "Hello");
    // A notice that lacks the language gives an empty text; one that can't be read at all gives no
    // value. Callers can tell the two apart.
    EXPECT_EQ(SecureKey::GetMessage(notice, "French"), "");
    EXPECT_EQ(SecureKey::GetMessage("AAAA", "English"), std::nullopt);
    EXPECT_EQ(SecureKey::GetMessage("?", "English"), std::nullopt);
}

TEST(SecureKey, SurvivesHostileNotices)
{
    const auto read = [](const std::string& json) {
        return SecureKey::GetMessage(Ombrine::BinaryUtil::ToBase64(json), "English");
    };
    // 100'000 arrays inside each other. A parser that calls itself for each level would run out of
    // stack, so the depth has to be limited. The text itself is valid and does contain "English",
    // which shows that the depth is what gets it refused.
    const std::string nested = std::string(100'000, '[') + std::string(100'000, ']');
    EXPECT_EQ(read(R"({"a": )" + nested + R"(, "English": "Hello"})"), std::nullopt);

    std::string manyKeys = "{";
    for (int32_t i = 0; i < 100'000; ++i)
        manyKeys += '"' + std::to_string(i) + R"(": 0, )";
    // Started after the text is built, so that part isn't counted. If each new key were compared
    // with those before it, 100'000 keys would take about 5 billion comparisons; the generous
    // limit catches that without depending on a fast machine.
    const CpuStopwatch stopwatch;
    EXPECT_EQ(read(manyKeys + R"("English": "Hello"})"), "Hello");
    EXPECT_LT(stopwatch.Seconds(), 10);
}

// The expected text is that of `openssl enc -aes-128-ecb`.
TEST(SecureKey, EncryptsBlockByBlock)
{
    const std::string plain = "Hello, fighter! 16";
    const std::string text = "y4RX++T4C0plZW0mFocm0H8onwzHJsogATovH5XE8Nc=";
    const std::string escaped = "y4RX%2B%2BT4C0plZW0mFocm0H8onwzHJsogATovH5XE8Nc%3D";
    EXPECT_EQ(SecureKey::EncryptECB(plain, KeyText), text);
    EXPECT_EQ(SecureKey::EncryptTextECB(plain, KeyText), escaped);
    std::string decrypted;
    // DecryptECB takes the text with or without URL escapes. A plain "+" has to stay a plus and
    // must not turn into a blank, as it would in form data.
    for (const std::string& each : {text, escaped}) {
        EXPECT_TRUE(SecureKey::DecryptECB(each, KeyText, decrypted));
        EXPECT_EQ(decrypted, plain);
    }
    // An escape that breaks off makes the text unreadable.
    EXPECT_FALSE(SecureKey::DecryptECB("%3", KeyText, decrypted));
}
