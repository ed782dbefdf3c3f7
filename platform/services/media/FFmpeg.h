#pragma once

#include <QLibrary>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

// FFmpeg is loaded when it is first needed. Linked in, it would bring some 130 libraries into every start.
#define FFMPEG(function)                                                                                     \
    [] {                                                                                                     \
        static const QFunctionPointer found = resolveInFFmpeg(#function);                                    \
        return reinterpret_cast<decltype(&function)>(found);                                                 \
    }()

// Each of the two also has the functions of the libraries that it uses.
inline QFunctionPointer resolveInFFmpeg(const char* name) {
    const QFunctionPointer function = QLibrary::resolve("avformat", LIBAVFORMAT_VERSION_MAJOR, name);
    return function ? function : QLibrary::resolve("swscale", LIBSWSCALE_VERSION_MAJOR, name);
}
