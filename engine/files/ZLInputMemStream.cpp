#include "engine/files/ZLInputMemStream.h"

namespace engine {

ZLInputMemStream::ZLInputMemStream(std::string_view bytes) {
    // The owner of borrowed bytes points to them and frees nothing.
    source = FileContent(std::shared_ptr<const void>(std::shared_ptr<void>(), bytes.data()), bytes);
}

bool ZLInputMemStream::open() {
    rewind();
    return !source.bytes().empty();
}

}
