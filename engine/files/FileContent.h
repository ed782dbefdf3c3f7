#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// All bytes of a file or archive entry, shared without copying; they live as long as any copy of this value.
class FileContent {
public:
    /// No content: the file could not be read.
    FileContent() = default;
    FileContent(std::shared_ptr<const void> owner, std::string_view bytes)
        : owner(std::move(owner)), view(bytes) {}
    explicit FileContent(std::string bytes);

    /// Maps a file on disk.
    static FileContent ofFile(const std::string& path);

    explicit operator bool() const { return owner != nullptr; }
    std::string_view bytes() const { return view; }

    /// A part that keeps the whole alive.
    FileContent part(std::size_t offset, std::size_t size) const {
        return {owner, view.substr(offset, size)};
    }

private:
    std::shared_ptr<const void> owner;
    std::string_view view;
};

/// The content of the file or archive entry that a path names; false in a condition when it can't be read.
FileContent readFileContent(const std::string& path);

}
