#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What the delivery network says about one bundle or pack.
struct BundleDesc {
    int32_t size = 0; // bytes
    std::string hash; // MD5, in lower-case hexadecimal
};

using BundleTable = std::map<std::string, BundleDesc, std::less<>>;

// A list of bundles from the delivery network: lines of "name:hash:size", or of a name alone.
struct SnapshotInfo {
    // Returns nothing when a size is no 32-bit number. Lines whose name could leave the bundle folder are dropped.
    static std::optional<SnapshotInfo> Parse(std::string_view text);

    // The list is settled: it was read, or given up.
    bool passed = false;

    // The name of every line, in the order of the file.
    std::vector<std::string> list;

    // The lines that give a hash and a size. Of two with one name, the later counts.
    BundleTable bundleInfo;
};

// The hashes of the bundles in local storage, by name, and the format of the file that keeps them: pairs of texts, each
// behind its length as 32 bits, little-endian. A pack stays listed after its unpacking, or it would be fetched again.
struct LocalBundleList {
    static constexpr size_t LongestText = 1024; // bytes

    // Replaces the entries. Returns false at the first damaged or repeated entry, and keeps those before it.
    bool Read(std::string_view file);

    // Leaves out an entry whose name or hash is longer than LongestText.
    std::string Write() const;

    std::map<std::string, std::string, std::less<>> hashes;
};
