/*
 * Gives out a file's bytes as a view plus an owner that keeps them alive, either a memory mapping
 * or a string. The owner also tells an empty file, which has one, from an unreadable one, which
 * has none.
 */
#include "engine/files/FileContent.h"

#include "engine/files/ZLFile.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

namespace {

FileContent mapped(int descriptor) {
    struct stat status;
    if (fstat(descriptor, &status) != 0 || !S_ISREG(status.st_mode)) return {};
    // A mapping of length 0 would fail, and the empty file would seem unreadable.
    if (status.st_size == 0) return FileContent(std::string());

    const std::size_t size = status.st_size;
    void* address = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, descriptor, 0);
    if (address == MAP_FAILED) return {};
    const std::shared_ptr<const void> owner(address, [size](void* mapping) { munmap(mapping, size); });
    return {owner, {static_cast<const char*>(address), size}};
}

}

FileContent::FileContent(std::string bytes) {
    // The string moves to its final place before the view is taken, since a short string holds its
    // characters within itself.
    const auto kept = std::make_shared<const std::string>(std::move(bytes));
    owner = kept;
    view = *kept;
}

FileContent FileContent::ofFile(const std::string& path) {
    if (path.find('\0') != std::string::npos) return {};
    const int descriptor = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0) return {};
    // The mapping stays valid after the descriptor is closed.
    FileContent content = mapped(descriptor);
    ::close(descriptor);
    return content;
}

FileContent readFileContent(const std::string& path) {
    const auto stream = ZLFile(path).inputStream();
    return stream ? stream->content() : FileContent();
}

}
