#pragma once

#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "app/ZQ50API/Chapters/ChapterPrices.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

// What the server asked for the chapter when it last refused it; null when it didn't.
Ref<ZQChapterBuyInfo> buyInfo(const ZQOutline& chapter);
void setBuyInfo(ZQOutline& chapter, const Ref<ZQChapterBuyInfo>& info);
// And the book hasn't been bought since: no use in asking again behind the reader's back.
bool isRefused(const ZQEBook& book, const ZQOutline& chapter);

// Brings chapters of a serial onto the device. Who asks for one that is on its way waits for that download.
// A refusal for want of a purchase leaves its `buyInfo` with the chapter, and a success takes it away.
namespace ChapterFetch {
using Progress = std::function<void(float)>;
using Price = ZQDownloadManager::Price; // what is bought for it; without one, nothing is

AsyncTask<> novelChapter(const Ref<ZQEBook>& book, const Ref<ZQOutline>& chapter, Price price);
AsyncTask<> cartoonChapter(const Ref<ZQEBook>& book, const Ref<ZQOutline>& chapter, Price price,
                           const Progress& progress);
bool buysByItself(const ZQEBook& book); // the book and the user's setting say so
// The user has said yes to this offer for a chapter and wants the following ones without a question.
void letBuyByItself(ZQEBook& book, const ZQChapterBuyInfo& offer);
// For a reader who has come to the chapter. One that is refused is bought by itself, if he still waits for it
// and has agreed to such a price: a longer chapter of a novel may cost more, up to twice as much, though not
// a thousand words of it.
AsyncTask<> forReader(const Context& reader, const Ref<ZQEBook>& book, const Ref<ZQOutline>& chapter,
                      const std::function<AsyncTask<>(Price price)>& fetch,
                      const std::function<bool()>& isAwaited);
// Buys what is missing of the range for the price of all that, and unpacks it.
AsyncTask<> novelChapters(const Ref<ZQEBook>& book, const QString& firstId, const QString& lastId,
                          Price price);
// The pages that show the price which the server has just refused load again.
void announceOtherPrice(const Error& refusal, const ZQEBook& book);

// All but what is being bought. They fail with URLError::Cancelled.
void cancelAll(const ZQEBook& book);
}
