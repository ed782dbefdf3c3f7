#pragma once

#include "app/ZQ50API/Post/PostActions.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

inline const QString BookRatedNotification = "BookRatedNotification"; // with its "bookID"

// Publishes an ordinary post, and rates a book. It shows nothing itself.
class BarPubishPostBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<BarPublishPostModel>, publishPostModel, setPublishPostModel)
    OBSERVED(Error, loadError, setLoadError)
    OBSERVED(bool, ratingSuccess, setRatingSuccess)
public:
    // Arrives also when the page has been left, or another has signed in. A refusal fails the task; when it
    // names forbidden words, publishPostModel has got them before.
    AsyncTask<Ref<BarPublishPostModel>> publishPostwithBarId(const QString& barId, const QString& title,
                                                             const QString& content,
                                                             const QStringList& imageUrls,
                                                             const QString& requestId = {});
    // Goes on when the page has been left.
    AsyncTask<> addStarCommentWithMediaId(const QString& mediaId, int starLevel);

private:
    AsyncTask<Ref<BarPublishPostModel>> takeAnswer(const RawAnswer& answer);
};
