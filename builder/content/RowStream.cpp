#include "builder/content/RowStream.h"

namespace builder {
void AppendRow(std::string& stream, const void* record, const engine::TypeInfo& type)
{
    const std::string bytes = engine::WriteProtobuf(record, type);
    stream += '\x0A';
    size_t length = bytes.size();
    for (; length >= 0x80; length >>= 7)
        stream += static_cast<char>(length | 0x80);
    stream += static_cast<char>(length);
    stream += bytes;
}
} // namespace builder
