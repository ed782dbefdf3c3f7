#pragma once

#include "app/ZQFramework/Network/RawAnswer.h"

// Both fail when the server refuses.
namespace ZQ50API {
AsyncTask<RawAnswer> downloadBookList(const QString& userPubId); // "bookList": groups with their "books"
AsyncTask<RawAnswer> getMediaToTake(const QString& saleId);      // "mediaSale" with its "mediaList"
}
