/*
 * Sends posts and star ratings, and reports how they went through observed properties as well as
 * the returned tasks. A post's raw answer goes through takeAnswer, which turns a refusal into a
 * failed task, so one later step can record failed requests and refusals alike. A rating has no
 * answer to read; its success is announced to the rest of the app.
 */
#include "app/Services/Posting/BarPubishPostBusiness.h"

#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/NSString/RemoveEmoji.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"

AsyncTask<Ref<BarPublishPostModel>> BarPubishPostBusiness::publishPostwithBarId(const QString& barId,
                                                                                const QString& title,
                                                                                const QString& content,
                                                                                const QStringList& imageUrls,
                                                                                const QString& requestId) {
    // Holds the object until the answer is in. The steps below have no context object, so they run
    // even when the page has let go of it.
    const Ref<BarPubishPostBusiness> self(this);
    return ZQ50API::publishPost(barId, removeHalfEmoji(title), removeHalfEmoji(content), imageUrls, requestId)
        .continueWithError(nullptr,
                           [](const auto& request) {
                               if (request.error()) LogError("发贴失败--> %1", request.error().message);
                           })
        .then(nullptr, [self](const QVariant& json) { return self->takeAnswer(RawAnswer(json)); })
        .continueWithError(nullptr, [self](const auto& publishing) {
            // A cancelled task passes through without touching loadError.
            if (publishing.isCancelled()) return publishing;
            self->setLoadError(publishing.takeError());
            return AsyncTask<Ref<BarPublishPostModel>>::withError(self->loadError()); // for the page to tell
        });
}

// A post that is published stays so, whatever its answer lacks.
AsyncTask<Ref<BarPublishPostModel>> BarPubishPostBusiness::takeAnswer(const RawAnswer& answer) {
    using Outcome = AsyncTask<Ref<BarPublishPostModel>>;
    const auto post = make<BarPublishPostModel>();
    post->isIllegalWords = answer.data["isIllegalWords"].toString();
    post->mediaDigestId = answer.data["mediaDigestId"].toString();
    post->experience = answer.data.value("experience", 0).toString();
    post->integral = answer.data.value("integral", 0).toString();
    const bool hasForbiddenWords = !post->isIllegalWords.isEmpty();
    // Set before the task fails, so that whoever handles the failure can read the forbidden words
    // from the model.
    if (answer.isAccepted() || hasForbiddenWords) setPublishPostModel(post);
    // An answer that is accepted but names forbidden words still fails.
    return answer.isAccepted() && !hasForbiddenWords ? Outcome::withValue(post)
                                                     : Outcome::withError(answer.refusal());
}

AsyncTask<> BarPubishPostBusiness::addStarCommentWithMediaId(const QString& mediaId, int starLevel) {
    if (starLevel < 1)
        return AsyncTask<>::cancelled(); // an untouched row of stars replaces no earlier rating
    return keepWhile(this, ZQ50API::addUserStarComment(mediaId, starLevel).withoutValue())
        .continueWith(this, [this, mediaId](const AsyncTask<>& rating) {
            if (rating.error()) LogError("评分失败--> %1", rating.error());
            if (rating.succeeded())
                NotificationCenter::shared().post(BookRatedNotification, nullptr, {{"bookID", mediaId}});
            // A cancelled rating is neither success nor failure, so the property keeps its value.
            if (!rating.isCancelled()) setRatingSuccess(rating.succeeded());
            return rating;
        });
}

#include "moc_BarPubishPostBusiness.cpp"
