#pragma once

#include "app/Common/ComesLater.h"
#include "app/Common/ZQGlobal.h"

// The fonts that the reader can download.
namespace ZQReaderFontManager {
inline void checkIfNeedStartAutoDownloadTask() {
    if (ZQGlobal::shouldAutoDownloadFont()) comesLater("Downloading fonts");
}
}
