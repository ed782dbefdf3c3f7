// A picture of a book, and one from the web.
#include "engine/canvas/PictureDecoder.h"
#include "platform/core/PictureReader.h"

#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::string_view file(reinterpret_cast<const char*>(data), size);
    engine::pictureSizeOf(file);
    engine::decodePicture(file, 0, 0);
    // Once with 0 by 0 and once with a small size, as is done with imageIn below.
    engine::decodePicture(file, 30, 40);
    // Does not copy: bytes points into the input and must not outlive this call.
    const QByteArray bytes = QByteArray::fromRawData(file.data(), qsizetype(size));
    PictureReader::isCutOff(bytes);
    PictureReader::imageIn(bytes);
    PictureReader::imageIn(bytes, {30, 40});
    return 0;
}
