#pragma once

#include "app/ZQ50API/People/PostList.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// A user's posts, as rows of ZQPostListTableViewCell. The cursor is the business's begin: the last post's id.
class ZQPostListBusiness : public ZQSupportPagingBusiness {
public:
    AsyncTask<> loadDataWithSelfType(const QString& selfType, const QString& pubId,
                                     const QVariant& lastArticleId);

    Ref<PostListUserInfo> postListUserInfo; // whose they are
};
