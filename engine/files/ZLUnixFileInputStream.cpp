/*
 * Holds the file's content from `open` to `close`; opening again only rewinds.
 */
#include "engine/files/ZLUnixFileInputStream.h"

namespace engine {

bool ZLUnixFileInputStream::open() {
    rewind();
    if (!file) file = FileContent::ofFile(path);
    return static_cast<bool>(file);
}

void ZLUnixFileInputStream::close() {
    rewind();
    file = {};
}

}
