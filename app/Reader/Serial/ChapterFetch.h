#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "app/ZQ50API/Chapters/ChapterPrices.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

// What the server asked for the chapter when it last refused it; null when it didn't.
Ref<ZQChapterBuyInfo> buyInfo(const ZQOutline& chapter);
void setBuyInfo(ZQOutline& chapter, const Ref<ZQChapterBuyInfo>& info);

// Brings chapters of a serial onto the device. Who asks for one that is on its way waits for that download.
// A refusal for want of a purchase leaves its `buyInfo` with the chapter, and a success takes it away.
namespace ChapterFetch {
using Progress = std::function<void(float)>;

AsyncTask<> novelChapter(const Ref<ZQEBook>& book, const Ref<ZQOutline>& chapter, bool forceBuy);
AsyncTask<> cartoonChapter(const Ref<ZQEBook>& book, const Ref<ZQOutline>& chapter, bool forceBuy,
                           const Progress& progress);
// Buys what is missing of the range, and unpacks it.
AsyncTask<> novelChapters(const Ref<ZQEBook>& book, const QString& firstId, const QString& lastId);

void cancelAll(const ZQEBook& book); // they fail with URLError::Cancelled
}
