/*
 * Keeps files that are written into links in one table for the whole process, decoded and filed
 * under a made-up path. Keeping a link returns that path, and finding it later returns the
 * content; a mutex guards the table for both and for clearing it. The path comes from the link's
 * text, so the same link is decoded just once until the table is cleared.
 */
#include "engine/files/EmbeddedFile.h"

#include "engine/text/Paths.h"
#include "engine/text/Strings.h"

#include <cstdio>
#include <functional>
#include <map>
#include <mutex>

namespace engine {

namespace {

constexpr std::string_view scheme = "data:", folder = "/embedded/";

struct EmbeddedFiles {
    std::mutex mutex;
    std::map<std::string, FileContent, std::less<>> byPath;
};

EmbeddedFiles& files() {
    static EmbeddedFiles all;
    return all;
}

/// Up to the end or the padding; whatever else is no digit of it is passed over.
std::string decodeBase64(std::string_view text) {
    constexpr std::string_view digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    unsigned bits = 0;
    int count = 0;
    for (const char c : text.substr(0, text.find('='))) {
        const std::size_t digit = digits.find(c);
        if (digit == digits.npos) continue;
        // Old bits may run off the top, as only the lowest ones still count. For "TWE=", T (19)
        // and W (22) give 1238 with 12 bits; shifted right by 4 that is 77, "M". E then completes
        // "a", and the 2 bits left over are dropped.
        bits = bits << 6 | static_cast<unsigned>(digit);
        count += 6;
        if (count < 8) continue;
        count -= 8;
        bytes += static_cast<char>(bits >> count & 0xFF);
    }
    return bytes;
}

std::string decode(std::string_view type, std::string_view text) {
    // Percent signs go first, because a link may write "+" or the padding as "%2B" and "%3D".
    const std::string plain = percentDecode(text);
    return containsIgnoreCase(type, ";base64") ? decodeBase64(plain) : plain;
}

// "image/svg+xml;charset=utf-8" is an ".svg".
std::string extensionOf(std::string_view type) {
    type = type.substr(0, type.find_first_of(";+"));
    const std::size_t slash = type.find('/');
    return slash == type.npos ? std::string() : '.' + toLowerCase(type.substr(slash + 1));
}

}

bool isEmbeddedFile(std::string_view link) { return startsWithIgnoreCase(link, scheme); }

std::string keepEmbeddedFile(std::string_view link) {
    const std::size_t comma = link.find(',');
    if (!isEmbeddedFile(link) || comma == link.npos) return {};
    const std::string_view type = link.substr(scheme.size(), comma - scheme.size());
    char name[40];
    // The standard promises equal hashes only within one run of the program, so these paths
    // mustn't be stored for the next.
    std::snprintf(name, sizeof name, "%zx-%zx", std::hash<std::string_view>()(link), link.size());
    std::string path = std::string(folder) + name + extensionOf(type);
    EmbeddedFiles& all = files();
    std::lock_guard lock(all.mutex);
    if (!all.byPath.contains(path))
        all.byPath.emplace(path, FileContent(decode(type, link.substr(comma + 1))));
    return path;
}

FileContent findEmbeddedFile(std::string_view path) {
    if (!path.starts_with(folder)) return {};
    EmbeddedFiles& all = files();
    std::lock_guard lock(all.mutex);
    const auto found = all.byPath.find(path);
    // The copy shares ownership of the bytes, so they outlive a later clearing of the table.
    return found == all.byPath.end() ? FileContent() : found->second;
}

void forgetEmbeddedFiles() {
    EmbeddedFiles& all = files();
    std::lock_guard lock(all.mutex);
    all.byPath.clear();
}

}
