#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"
#include "platform/core/NSRange.h"

class PubEbookCatalog : public ZQModel {
    Q_OBJECT
    FIELD(QString, name)
    FIELD(QString, content)
};

class GetPubEbookCatalogRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<PubEbookCatalog>>, catalogs, "data.contents?")
    JSON_FIELD(qint64, total, "data.total?")
};

class YcEbookChapter : public ZQModel {
    Q_OBJECT
    FIELD(QString, id)
    FIELD(qint64, index)
    FIELD(bool, isFree)
    JSON_FIELD(bool, isBought, "?") // by the user
    FIELD(QString, title)
};

class YcEbookVolume : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QList<Ref<YcEbookChapter>>, chapters, "chapterList")
    JSON_FIELD(QString, title, "?")
    FIELD(QString, volumeId)
};

class GetYCEbookCatalogRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<YcEbookVolume>>, volumes, "data.contents?")
    JSON_FIELD(qint64, isTimeFree, "data.isTimeFree?") // for a while no chapter costs anything
    JSON_FIELD(qint64, total, "data.total?")           // of the whole book
    JSON_FIELD(QString, totalString, "-")
};

namespace ZQ50API {
AsyncTask<Ref<GetPubEbookCatalogRequest>> getPubEbookCatalogWithMediaID(const QString& mediaID);
AsyncTask<Ref<GetYCEbookCatalogRequest>> getYCEbookCatalogWithMediaID(const QString& mediaID, NSRange range);
}
