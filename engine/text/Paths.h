#pragma once

#include <string>
#include <string_view>

namespace engine {

// A path may point into an archive: /dir/book.epub:OEBPS/ch1.xhtml. "/" stands between folders, ":" between
// an archive and what lies in it.

/// Forward slashes only, no "." or "..", no doubled or trailing slash. ".." never climbs past a ":" and so
/// never out of an archive.
[[nodiscard]] std::string normalizePath(std::string_view path);

/// `relative` taken from the folder of the file `base`, or from `base` itself when that is a folder. A
/// leading
/// "/" stays inside the folder.
[[nodiscard]] std::string resolveRelativePath(std::string_view base, std::string_view relative,
                                              bool baseIsFolder);

/// A link of a book as a path: remote links as they are, others with percent escapes undone and resolved.
[[nodiscard]] std::string resolveHref(std::string_view base, std::string_view link, bool baseIsFolder);

/// The last part of a file's path.
[[nodiscard]] std::string_view withoutFolder(std::string_view path);

/// Whether the path lies in the folder (or archive) or is the folder itself; both normalised.
bool isInsideFolder(std::string_view path, std::string_view folder);

/// Whether a link leads to a server ("http://", "https://", "rtmp://").
bool isRemoteUrl(std::string_view link);
[[nodiscard]] std::string percentDecode(std::string_view text);

/// The path inside the book: what follows the first ".epub:".
[[nodiscard]] std::string_view stripBookPathPrefix(std::string_view path);

}
