#include "net/web/WebBody.h"

#include "app/services/GameDefine.h"
#include "core/io/SecureKey.h"

#include <limits>
#include <memory>
#include <stdexcept>

#include <zlib.h>

namespace {
// Adding 16 to the window size selects the gzip format.
constexpr int GzipWindowBits = MAX_WBITS + 16;
constexpr int GzipMemoryLevel = 8;

using ZlibStreamGuard = std::unique_ptr<z_stream, int (*)(z_stream*)>;

z_stream ZlibStreamOver(std::string_view bytes)
{
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
    return stream;
}

std::string GzipBody(std::string_view bytes)
{
    z_stream stream = ZlibStreamOver(bytes);
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindowBits, GzipMemoryLevel, Z_DEFAULT_STRATEGY) !=
        Z_OK)
        throw std::bad_alloc();
    const ZlibStreamGuard guard(&stream, deflateEnd);

    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    if (deflate(&stream, Z_FINISH) != Z_STREAM_END)
        throw std::runtime_error("A request body could not be compressed");
    packed.resize(stream.total_out);
    return packed;
}
} // namespace

WebBody WebBody::FromJson(std::string_view text, const SecureKey* cipher)
{
    WebBody body;
    body.isCompressed = !text.empty() && std::ssize(text) >= GameDefine::WEB_CompressionSize;
    body.data = body.isCompressed ? GzipBody(text) : std::string(text);
    if (cipher)
        body.data = SecureKey::Encrypt(body.data, cipher->encryptionKey, cipher->iv);
    return body;
}

std::string WebBody::Checksum() const
{
    const uLong crc = crc32_z(0, reinterpret_cast<const Bytef*>(data.data()), data.size());
    return " " + std::to_string(data.size()) + " " + std::to_string(crc) + " ";
}

std::optional<std::string> WebBody::DeCompressBytes(std::string_view bytes, size_t limit)
{
    z_stream stream = ZlibStreamOver(bytes);
    if (bytes.size() > std::numeric_limits<uInt>::max() || inflateInit2(&stream, GzipWindowBits) != Z_OK)
        return {};
    const ZlibStreamGuard guard(&stream, inflateEnd);

    std::string unpacked;
    char chunk[16384];
    for (int status = Z_OK; status != Z_STREAM_END;) {
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof chunk;
        status = inflate(&stream, Z_NO_FLUSH);
        if ((status != Z_OK && status != Z_STREAM_END) || stream.total_out > limit)
            return {};
        unpacked.append(chunk, sizeof chunk - stream.avail_out);
    }

    // A damaged stream can end early with a checksum that fits.
    if (stream.avail_in != 0)
        return {};
    return unpacked;
}
