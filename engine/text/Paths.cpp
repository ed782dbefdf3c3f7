/*
 * Resolves links between files in folders and in books, where a ":" separates the book file from
 * the path inside it. A link that is not remote is percent-decoded, appended to the folder of its
 * base and then normalized. All of this is work on strings: whether a path exists is not checked.
 */
#include "engine/text/Paths.h"

#include "engine/text/Strings.h"

#include <algorithm>
#include <charconv>

namespace engine {

namespace {

/// Takes the last folder off `path`, which ends with "/". A ":" bounds the folder like a "/".
void climb(std::string& path, bool dropBoundary) {
    if (path == "/") return;
    // The search starts before the closing "/": "a/b/" becomes "a/", or "a" when the boundary is
    // dropped. A "/" at 0 stays, so "/a/" gives "/".
    const std::size_t boundary = path.find_last_of("/:", path.size() - 2);
    if (boundary == std::string::npos) {
        path.clear();
    } else {
        path.resize(dropBoundary && boundary > 0 ? boundary : boundary + 1);
    }
}

std::string withForwardSlashes(std::string_view path) {
    std::string result(path);
    std::replace(result.begin(), result.end(), '\\', '/');
    return result;
}

}

std::string normalizePath(std::string_view path) {
    const std::string slashed = withForwardSlashes(path);
    std::string_view rest = slashed;
    if (rest == "~" || rest.starts_with("~/")) rest.remove_prefix(1);
    while (rest.size() > 1 && rest.ends_with('/'))
        rest.remove_suffix(1);

    std::string result;
    for (bool isLast = false; !isLast;) {
        const std::size_t end = rest.find('/');
        isLast = end == std::string_view::npos;
        std::string_view part = rest.substr(0, end);
        if (!isLast) rest.remove_prefix(end + 1);

        // Leading ".." parts have no folder to cancel and are kept, so "../../a" stays as it is.
        const bool isAbove = result == "../" || result.ends_with("/../");
        if (part == ".." && result.ends_with('/') && !isAbove) {
            climb(result, isLast);
        } else if ((part == "." || (part == ".." && result.ends_with(':'))) && !isLast) {
            // A ".." right behind a ":" is dropped unless it is the last part, so
            // "x.epub:a/../../b" gives "x.epub:b" and stays inside the book.
            continue;
        } else if ((part.ends_with(":.") || part.ends_with(":..")) && !isLast) {
            result += part.substr(0, part.rfind(':') + 1);
        } else if (part == "." && result.ends_with('/')) {
            if (result.size() > 1) result.pop_back();
        } else {
            result += part;
            if (!isLast) result += '/';
        }
    }

    const auto doubled = [](char a, char b) { return a == '/' && b == '/'; };
    result.erase(std::unique(result.begin(), result.end(), doubled), result.end());
    return result;
}

std::string resolveRelativePath(std::string_view base, std::string_view relative, bool baseIsFolder) {
    if (base.empty()) return std::string(relative);

    constexpr std::string_view separators = "\\/:";
    // Without a separator, npos + 1 wraps to 0 and the base adds no folder. With one,
    // "x.epub:text/a.html" and "../img/b.png" give "x.epub:img/b.png".
    std::string path(baseIsFolder ? base : base.substr(0, base.find_last_of(separators) + 1));
    if (baseIsFolder && separators.find(path.back()) == std::string_view::npos) path += '/';

    // A link with a leading slash is still resolved below the base's folder, not from a root.
    if (relative.starts_with('/') || relative.starts_with('\\')) relative.remove_prefix(1);
    return normalizePath(path.append(relative));
}

std::string resolveHref(std::string_view base, std::string_view link, bool baseIsFolder) {
    if (isRemoteUrl(link)) return std::string(link);
    return resolveRelativePath(base, percentDecode(link), baseIsFolder);
}

std::string_view withoutFolder(std::string_view path) { return path.substr(path.find_last_of("/:") + 1); }

bool isInsideFolder(std::string_view path, std::string_view folder) {
    if (!path.starts_with(folder)) return false;
    if (path.size() == folder.size() || folder.ends_with('/')) return true;
    // Keeps "books/ab" out of "books/a". The path is longer than the folder here, so the index is
    // valid.
    return path[folder.size()] == '/' || path[folder.size()] == ':';
}

bool isRemoteUrl(std::string_view link) {
    return startsWithIgnoreCase(link, "http://") || startsWithIgnoreCase(link, "https://") ||
           startsWithIgnoreCase(link, "rtmp://");
}

std::string percentDecode(std::string_view text) {
    std::string result;
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned char byte = 0;
        const char* digits = text.data() + i + 1;
        // Both digits must be hexadecimal: "%4x" stays as written. So does "%00", which keeps zero
        // bytes out of the result.
        const bool isEscape = text[i] == '%' && i + 2 < text.size() &&
                              std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2 && byte != 0;
        result += isEscape ? static_cast<char>(byte) : text[i];
        if (isEscape) i += 2;
    }
    return result;
}

std::string_view stripBookPathPrefix(std::string_view path) {
    constexpr std::string_view marker = ".epub:";
    const std::size_t found = path.find(marker);
    return found == std::string_view::npos ? path : path.substr(found + marker.size());
}

}
