#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// What the server says of a chapter that must be bought first. Prices and balances are in bells.
class ZQChapterBuyInfo : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, custId, "?")
    JSON_FIELD(QString, saleName, "?") // these two and salePrice: of the whole book
    JSON_FIELD(quint64, saleId, "?")
    JSON_FIELD(QString, chapterTitle, "?")
    JSON_FIELD(quint64, mediaId, "?")
    JSON_FIELD(quint64, mainBalanceIOS, "?") // gold
    JSON_FIELD(quint64, subBalanceIOS, "?")  // silver
    JSON_FIELD(quint64, chapterPrice, "?")
    JSON_FIELD(quint64, salePrice, "?")
    JSON_FIELD(bool, isSupportFullBuy, "?")
    JSON_FIELD(quint64, wordCnt, "?")
    JSON_FIELD(quint64, mediaWordCnt, "?")
public:
    quint64 balance() const { return mainBalanceIOS + subBalanceIOS; }
};

// What several chapters cost together.
class ZQBatchBuyInfo : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, freeChapterCount, "?")    // those that the user has, or that cost nothing
    JSON_FIELD(qint64, needBuyChapterCount, "?") // -1 when the answer doesn't say
    JSON_FIELD(quint64, needPay, "?")
    JSON_FIELD(QString, startChapterTitle, "?")
    JSON_FIELD(QString, startChapterId, "?")
    JSON_FIELD(qint64, startIndex, "?")
    JSON_FIELD(QString, endChapterTitle, "?")
    JSON_FIELD(QString, endChapterId, "?")
    JSON_FIELD(qint64, endIndex, "?")
    JSON_FIELD(quint64, masterAccountMoney, "?")
    JSON_FIELD(quint64, attachAccountMoney, "?")
    JSON_FIELD(QString, sentTip, "batchBuyInfoTip?")
    JSON_FIELD(int, infoType, "-") // an InfoType, which the one who asks sets
public:
    enum InfoType { NovelChapters, CartoonEpisodes };

    ZQBatchBuyInfo() { needBuyChapterCount = -1; }

    quint64 totalAccountMoney() const { return masterAccountMoney + attachAccountMoney; }
    bool isAffordable() const { return totalAccountMoney() >= needPay; }
    QString batchBuyInfoTip() const;
};

class ZQBuyChapterCountRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QVariantList, chapterCountList, "data.chapterCountList") // the sizes of the batches on offer
};

class ZQBatchBuyInfoRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ZQBatchBuyInfo>, batchBuyInfo, "data?")
};

namespace ZQ50API {
AsyncTask<Ref<ZQBuyChapterCountRequest>> getNeedBuyChapterCountWithChapterId(const QString& chapterId,
                                                                             qint64 mediaChannelId);
AsyncTask<Ref<ZQBatchBuyInfoRequest>> getBatchBuyInfoWithChapterId(const QString& chapterId,
                                                                   std::optional<qint64> mediaChannelId,
                                                                   int chapterCount);
// The ids are joined by "_".
AsyncTask<Ref<ZQBatchBuyInfoRequest>> getBatchBuyInfoForCartoonWithChapterIds(const QString& chapterIds);
}
