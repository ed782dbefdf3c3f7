/*
 * Decodes a video only as far as its first picture, one frame at a time, and drops any sound that
 * comes before it.
 */
#include "platform/services/VideoFrames.h"

#include "platform/services/media/MediaDecoder.h"

#include <QFileInfo>

QImage VideoFrames::firstFrame(const QString& path) {
    // An absolute path can't be mistaken for a web address by MediaSource::at().
    MediaDecoder decoder(MediaSource::at(QFileInfo(path).absoluteFilePath()));
    if (!decoder.open() || !decoder.hasVideo()) return {};
    while (!decoder.isAtEnd())
        for (const MediaFrame& frame : decoder.decodeFrames(0))
            if (frame.kind == MediaFrame::Video) return frame.picture;
    return {};
}
