#pragma once

#include "engine/canvas/IZQOutputImage.h"
#include "engine/files/FileContent.h"

#include <atomic>
#include <list>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <unordered_map>

class QImage;

namespace engine {

class PaintLimit;

struct PictureSize {
    int width = 0;
    int height = 0;
};

// The book's picture files: their natural sizes, and the pictures drawn last, decoded at the size drawn.
// Any thread may ask.
class PictureStore {
public:
    explicit PictureStore(size_t capacity = 48 << 20) : capacity(capacity) {}

    // Through the program's resource reader when asked for, else as a file; either way the other one helps
    // out.
    static FileContent readBookFile(const std::string& path, bool throughResourceReader);

    // 0 and 0 when the file is no picture.
    PictureSize naturalSize(const std::string& path, bool throughResourceReader);
    // At the natural size when width or height is 0. Null when the file is no picture. Decoding counts
    // against the limit, if there is one.
    std::shared_ptr<const IZQOutputImage> find(const std::string& path, bool throughResourceReader, int width,
                                               int height, PaintLimit* limit = nullptr);
    void clear();

    // Drawings are documents, which only who knows all of the engine can draw: the file, its path, the size
    // in pixels.
    using DrawingReader = QImage (*)(std::string_view file, const std::string& path, int width, int height);
    void setDrawingReader(DrawingReader reader) { readDrawing = reader; }

private:
    struct Entry {
        std::string key;
        std::shared_ptr<const IZQOutputImage> picture;
    };

    void keep(const std::string& key, const std::shared_ptr<const IZQOutputImage>& picture);

    std::atomic<DrawingReader> readDrawing = nullptr;
    std::mutex mutex;
    std::unordered_map<std::string, PictureSize> sizes;
    std::list<Entry> entries; // the latest used first
    std::unordered_map<std::string, std::list<Entry>::iterator> entryOf;
    size_t capacity;
    size_t used = 0;
};

}
