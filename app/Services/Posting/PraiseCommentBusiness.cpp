/*
 * Sends a praise and tells the user how it ended, if it was accepted or had been given before. The
 * caller gets the request's own task and not the continuation, so it can deal with other failures
 * itself.
 */
#include "app/Services/Posting/PraiseCommentBusiness.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"

QString gainsText(const QString& experience, const QString& integral) {
    QStringList gains;
    // The amounts are text: "5" is shown, while "0", an empty text or one that isn't a number
    // converts to 0 and is left out.
    if (experience.toLongLong() != 0) gains << "经验+" + experience;
    if (integral.toLongLong() != 0) gains << "积分+" + integral;
    return gains.join("，");
}

AsyncTask<Ref<PraiseCommentRequest>> PraiseCommentBusiness::praiseCommentWithTargetId(const QString& targetId,
                                                                                      int commentType,
                                                                                      int targetSource,
                                                                                      bool isAnonymous) {
    const auto praise = ZQ50API::praiseCommentWithTargetId(targetId, commentType, targetSource, isAnonymous);
    praise.continueWith(this, [this](const AsyncTask<Ref<PraiseCommentRequest>>& ended) {
        if (ended.error().code == PraiseCommentRequest::praisedBefore) ZQHUD::alertWithMessage("您已赞过");
        // A repeated praise ends here as well, so it leaves praiseNumber alone.
        if (!ended.succeeded()) return;
        setPraiseNumber(1);
        const Ref<PraiseCommentRequest> gains = ended.result();
        ZQHUD::alertWithMessage("点赞成功！" + gainsText(gains->experience, gains->integral));
    });
    return praise;
}

#include "moc_PraiseCommentBusiness.cpp"
