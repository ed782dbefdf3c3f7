#pragma once

#include "app/ZQ50API/Post/PostActions.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Loads one post. A success sets only the post, a failure only the error; an answer without a post is a
// failure.
class PostDetailBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<BarPostListModel>, postDetailModel, setPostDetailModel)
    OBSERVED(Error, loadError, setLoadError)

public:
    // The properties are set when the task ends.
    AsyncTask<Ref<BarPostListModel>> loadPostDetailInfoWithArticleId(qint64 postId);
};
