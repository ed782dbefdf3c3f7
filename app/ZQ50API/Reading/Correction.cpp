/*
 * Posts a reader's correction of a passage, with its place in the book, once withRequestId has
 * processed the parameters.
 */
#include "app/ZQ50API/Reading/Correction.h"

#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<ZQ50Request>> ZQ50API::correct(const Correction& correction) {
    // The chapter id and the indexes go as text, 12 as "12"; an empty chapter name becomes "无",
    // "none".
    const QVariantMap parameters{
        {"content", correction.content},
        {"correctContent", correction.correctContent},
        {"mediaId", correction.mediaId},
        {"chapterId", QString::number(correction.chapterId)},
        {"chapterName", correction.chapterName.isEmpty() ? "无" : correction.chapterName},
        {"startIndex", QString::number(correction.startIndex)},
        {"endIndex", QString::number(correction.endIndex)}};
    return ZQAPI::post<ZQ50Request>("correct", withRequestId(parameters));
}
