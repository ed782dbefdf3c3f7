/*
 * Publishes a reading activity as an article and words the reward for it. postActivityWithParam
 * sends the fields with a request id, then sorts the raw answer itself, so that certain refusals
 * reach the page as a result and the others as an error.
 */
#include "app/ZQ50API/Activity/PostActivity.h"

#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

QString PostActivityParam::tomorrow() { return QDate::currentDate().addDays(1).toString(Qt::ISODate); }

QString PostActivityResult::sucTip() const {
    // toInt() gives 0 for empty or non-numeric text, so "10" with an empty integral yields no tip.
    if (!experience.toInt() || !integral.toInt()) return {};
    return QString("经验+%1分，积分+%2分").arg(experience, integral);
}

AsyncTask<Ref<PostActivityResult>> ZQ50API::postActivityWithParam(const PostActivityParam& activity) {
    QVariantMap parameters{
        {"barId", activity.barId},           {"planId", activity.planId},
        {"actionType", activity.actionType}, {"articleType", activity.articleType},
        {"cardType", activity.cardType()},   {"title", activity.title},
        {"content", activity.content},       {"minFinishPeople", activity.minFinishPeople},
        {"startTime", activity.startTime},   {"imgUrls", activity.imgUrls},
        {"requestId", activity.requestId},
    };
    // Without an end day the key is left out, not sent empty.
    if (!activity.endTime.isEmpty()) parameters["endTime"] = activity.endTime;
    return ZQAPI::post<QVariant>("publishArticle", withRequestId(parameters))
        .then(nullptr, [](const QVariant& json) {
            const RawAnswer answer(json);
            constexpr int refusedOtherwise = 25039;
            const bool isResult = answer.isAccepted() || answer.code == Refusal::IllegalWords ||
                                  answer.code == refusedOtherwise;
            // An empty Error lets the result through with its isIllegalWords; otherwise the
            // refusal becomes the task's error.
            return answer.decoded<PostActivityResult>(isResult ? Error() : answer.refusal());
        });
}

#include "moc_PostActivity.cpp"
