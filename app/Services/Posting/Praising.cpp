/*
 * Sends a praise and shows it in the record ahead of the answer. `send` makes the request and
 * reports its outcome to the user; sendAhead runs it, for a first praise through changeAhead with
 * the new state and count. A last continuation corrects a record that didn't know of an earlier
 * praise.
 */
#include "app/Services/Posting/Praising.h"

#include "app/Common/SignInFirst.h"
#include "app/ZQ50API/Comment/CommentActions.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"

QString gainsText(const QString& experience, const QString& integral) {
    QStringList gains;
    if (experience.toLongLong() != 0) gains << "经验+" + experience;
    if (integral.toLongLong() != 0) gains << "积分+" + integral;
    return gains.join("，");
}

bool sendPraise(const Ref<Deeds>& deeds, TargetSource::Kind targetSource, bool isAnonymous) {
    // The id is checked first, so a record without one doesn't bring up the login page.
    if (deeds->id.isEmpty() || !isSignedInOrLogIn()) return false;
    const auto send = [&] {
        const auto praise = ZQ50API::praiseCommentWithTargetId(deeds->id, 1, targetSource, isAnonymous);
        praise.continueWith(nullptr, [](const AsyncTask<Ref<PraiseCommentRequest>>& ended) {
            if (const Ref<PraiseCommentRequest> gains = ended.result())
                ZQHUD::alertWithMessage("点赞成功！" + gainsText(gains->experience, gains->integral));
            else if (ended.takeError())
                ZQHUD::alertWithMessage(ended.takeError().code == PraiseCommentRequest::praisedBefore
                                            ? "您已赞过"
                                            : ended.takeError().message);
        });
        return praise;
    };
    // Has to be read before sending, since changeAhead alters this state and the return value
    // depends on the former one.
    const bool isFirst = !deeds->isPraise(); // else the server tells that it was praised before
    const auto praise = sendAhead(*deeds, "praise", [&] {
        if (!isFirst) return send();
        return changeAhead(*deeds, {{"isPraise", true}, {"praiseCount", deeds->praiseCount() + 1}}, send);
    });
    praise.continueWith(nullptr, [deeds](const AsyncTask<Ref<PraiseCommentRequest>>& ended) {
        // The refusal proves that the praise exists, so the record is marked although this attempt
        // failed. The count isn't raised for it.
        if (ended.error().code == PraiseCommentRequest::praisedBefore) deeds->setIsPraise(true); // elsewhere
    });
    // A repeated praise gives false, and so does a first one that the record doesn't show at this
    // point.
    return isFirst && deeds->isPraise();
}
