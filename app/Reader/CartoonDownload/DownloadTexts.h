#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "platform/ui/NSAttributedString.h"

// What the download page says about chapters and the room that they take.
namespace DownloadTexts {
QString calcSpaceString(qint64 bytes);
NSAttributedString selectedChapterAttributedString(const QList<Ref<ZQOutline>>& selection);
NSAttributedString showChapterHeaderInfo(const QString& title, const QList<Ref<ZQOutline>>& chapters);
}
