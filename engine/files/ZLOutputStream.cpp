/*
 * Collects the output in a temporary file and renames it over the target in `close`, which the
 * destructor also calls.
 */
#include "engine/files/ZLOutputStream.h"

#include <cstdlib>
#include <unistd.h>

namespace engine {

ZLOutputStream::ZLOutputStream(std::string path) : path(std::move(path)) {}

ZLOutputStream::~ZLOutputStream() { close(); }

bool ZLOutputStream::open() {
    close();
    failed = false;
    // `mkstemp` replaces the X's in place. Being in the same folder, the file can be renamed
    // without copying.
    temporaryPath = path + ".XXXXXX";
    const int descriptor = mkstemp(temporaryPath.data());
    if (descriptor < 0) return false;

    file = fdopen(descriptor, "w");
    if (file) return true;
    ::close(descriptor);
    unlink(temporaryPath.c_str());
    return false;
}

void ZLOutputStream::write(std::string_view bytes) {
    // One failed write is remembered until `close`, which then drops the temporary file.
    if (!file || std::fwrite(bytes.data(), 1, bytes.size(), file) != bytes.size()) failed = true;
}

bool ZLOutputStream::close() {
    if (!file) return false;
    const bool closed = std::fclose(file) == 0;
    file = nullptr;
    if (closed && !failed && std::rename(temporaryPath.c_str(), path.c_str()) == 0) return true;
    unlink(temporaryPath.c_str());
    return false;
}

}
