/*
 * Serves byte ranges of one file. Seeking and reading share the file's position, so the lock holds
 * them together.
 */
#include "app/Reader/Media/ZQMediaDataDecoder.h"

ZQMediaDataDecoder::ZQMediaDataDecoder(const QString& filePath) : fileHandle(filePath) {
    if (!filePath.isEmpty() && fileHandle.open(QIODevice::ReadOnly)) size = fileHandle.size();
}

QByteArray ZQMediaDataDecoder::dataInRange(qint64 location, qint64 length) {
    // Of 100 bytes, 20 from 80 on are served, but 21 are not. Subtracting avoids the overflow of
    // location + length.
    if (location < 0 || location >= size || length > size - location) return {};
    const std::lock_guard guard(lock);
    return fileHandle.seek(location) ? fileHandle.read(length) : QByteArray();
}
