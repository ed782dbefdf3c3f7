/*
 * Reads the book's picture files and remembers their natural sizes and decoded pictures. A lookup
 * first asks the maps under the mutex, then reads and decodes without it, so that a slow file
 * doesn't hold up other threads, and locks again to store the outcome. Decoded pictures form a
 * list in order of use, trimmed from its end by byte size.
 */
#include "engine/book/PictureStore.h"

#include "engine/book/IResourceReader.h"
#include "engine/book/Settings.h"
#include "engine/canvas/CZQOutputImage.h"
#include "engine/canvas/PaintLimit.h"
#include "engine/canvas/PictureDecoder.h"
#include "engine/files/ZLFile.h"
#include "engine/files/ZLInputStream.h"

namespace engine {

namespace {

// Sizes stand at the start of a picture, in photographs behind what the camera and others noted: the rest
// needn't be unpacked.
QSize readSize(const std::string& path) {
    const auto stream = ZLFile(path).inputStream();
    if (!stream || !stream->open()) return {};
    std::string start;
    for (const std::size_t end : {32 << 10, 128 << 10}) {
        const std::size_t known = start.size();
        start.resize(end);
        // Keeps only the bytes that arrived, so the second round goes on from 32 KiB to 128 KiB
        // without reading the start again.
        start.resize(known + stream->read(start.data() + known, end - known));
        const QSize size = pictureSizeOf(start);
        // Fewer bytes than asked for means that the file has ended, and a longer start wouldn't
        // help.
        if (!size.isEmpty() || start.size() < end) return size;
    }
    return {};
}

FileContent readThroughProgram(const std::string& path) {
    IResourceReader* reader = Settings::getInstance().getResourceReader();
    std::string data;
    return reader && reader->readFile(path, data) ? FileContent(std::move(data)) : FileContent();
}

}

FileContent PictureStore::readBookFile(const std::string& path, bool throughResourceReader) {
    if (path.empty()) return {};
    FileContent content = throughResourceReader ? readThroughProgram(path) : readFileContent(path);
    if (content) return content;
    return throughResourceReader ? readFileContent(path) : readThroughProgram(path);
}

PictureSize PictureStore::naturalSize(const std::string& path, bool throughResourceReader) {
    {
        std::lock_guard lock(mutex);
        if (auto found = sizes.find(path); found != sizes.end()) return found->second;
    }
    QSize size;
    // The program's reader hands over whole files, so reading just the start is for plain files.
    if (!throughResourceReader) size = readSize(path);
    if (size.isEmpty()) size = pictureSizeOf(readBookFile(path, throughResourceReader).bytes());
    PictureSize extent = size.isValid() ? PictureSize{size.width(), size.height()} : PictureSize();
    std::lock_guard lock(mutex);
    // Failures are stored as 0 by 0 and not tried again until `clear`. If another thread was
    // quicker, its entry stays and is returned.
    return sizes.emplace(path, extent).first->second;
}

std::shared_ptr<const IZQOutputImage> PictureStore::find(const std::string& path, bool throughResourceReader,
                                                         int width, int height, PaintLimit* limit) {
    // The same file at another size is another entry.
    std::string key = path + '\n' + std::to_string(width) + 'x' + std::to_string(height);
    {
        std::lock_guard lock(mutex);
        if (auto found = entryOf.find(key); found != entryOf.end()) {
            // Moves the entry to the front without copying it; the iterators in `entryOf` stay
            // valid.
            entries.splice(entries.begin(), entries, found->second);
            return found->second->picture;
        }
    }
    const FileContent file = readBookFile(path, throughResourceReader);
    if (limit) limit->spendOnPixels(static_cast<double>(file.bytes().size())); // whatever is in it
    QImage image = decodePicture(file.bytes(), width, height);
    if (image.isNull() && readDrawing && isDrawingFile(file.bytes()))
        image = readDrawing.load()(file.bytes(), path, width, height);
    if (image.isNull()) return nullptr;
    auto picture = std::make_shared<const CZQOutputImage>(std::move(image));
    keep(key, picture);
    if (limit) {
        // `naturalSize` locks the mutex itself, so it must not be held here.
        const PictureSize natural = naturalSize(path, throughResourceReader);
        constexpr double shareOfReading = 0.25; // a page may well hold some large photographs
        // Charges the larger of a quarter of the natural area and the drawn area: 4000 by 3000
        // drawn at 600 by 450 costs 3,000,000, not 270,000. A picture found in the store costs
        // nothing.
        limit->spendOnNewPixels(std::max(shareOfReading * natural.width * natural.height,
                                         static_cast<double>(picture->getWidth()) * picture->getHeight()));
    }
    return picture;
}

void PictureStore::keep(const std::string& key, const std::shared_ptr<const IZQOutputImage>& picture) {
    std::lock_guard lock(mutex);
    // One picture may take at most half the capacity, so the trimming below can't reach the one
    // just added. The key can already be there when two threads decoded the same picture.
    if (picture->getByteSize() > capacity / 2 || entryOf.contains(key)) return;
    entries.push_front({key, picture});
    entryOf[key] = entries.begin();
    used += picture->getByteSize();
    while (used > capacity) {
        used -= entries.back().picture->getByteSize();
        // The key belongs to the entry, so it leaves the map before the entry is destroyed.
        entryOf.erase(entries.back().key);
        entries.pop_back();
    }
}

void PictureStore::clear() {
    std::lock_guard lock(mutex);
    sizes.clear();
    entries.clear();
    entryOf.clear();
    used = 0;
}

}
