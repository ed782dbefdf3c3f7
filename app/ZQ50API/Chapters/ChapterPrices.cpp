/*
 * Asks what a batch of chapters or episodes costs and words the hint beside the price. The answers
 * come back without an infoType set here, so the caller sets it before it reads batchBuyInfoTip.
 */
#include "app/ZQ50API/Chapters/ChapterPrices.h"

// With 3 free chapters a novel's hint begins "其中免费3章", a cartoon's "其中免费3话"; for other kinds the
// server's own sentTip is used.
QString ZQBatchBuyInfo::batchBuyInfoTip() const {
    if (infoType == NovelChapters) return QString("其中免费%1章，不会重复扣费。").arg(freeChapterCount);
    if (infoType == CartoonEpisodes) return QString("其中免费%1话，不会重复扣费。").arg(freeChapterCount);
    return sentTip;
}

AsyncTask<Ref<ZQBuyChapterCountRequest>>
ZQ50API::getNeedBuyChapterCountWithChapterId(const QString& chapterId, qint64 mediaChannelId) {
    return ZQAPI::get<ZQBuyChapterCountRequest>(
        "getNeedBuyChapterCount", {{"chapterId", chapterId}, {"mediaChannelId", mediaChannelId}});
}

AsyncTask<Ref<ZQBatchBuyInfoRequest>>
ZQ50API::getBatchBuyInfoWithChapterId(const QString& chapterId, std::optional<qint64> mediaChannelId,
                                      int chapterCount) {
    QVariantMap parameters{{"chapterId", chapterId}, {"chapterCount", chapterCount}};
    // Without a value the parameter is left out altogether, not sent as 0.
    if (mediaChannelId) parameters["mediaChannelId"] = *mediaChannelId;
    return ZQAPI::get<ZQBatchBuyInfoRequest>("getBatchBuyInfo", parameters);
}

AsyncTask<Ref<ZQBatchBuyInfoRequest>>
ZQ50API::getBatchBuyInfoForCartoonWithChapterIds(const QString& chapterIds) {
    return ZQAPI::get<ZQBatchBuyInfoRequest>("getBatchBuyInfoForCartoon", {{"chapterIds", chapterIds}});
}

#include "moc_ChapterPrices.cpp"
