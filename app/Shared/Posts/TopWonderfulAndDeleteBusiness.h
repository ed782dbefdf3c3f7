#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// What a bar's master and a post's author do to a whole post.
class TopWonderfulAndDeleteBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QString, resultString, setResultString)  // the action that was accepted last
    OBSERVED(qint64, mediaDigestId, setMediaDigestId) // the post that was deleted last

public:
    // The action is "top", "cancelTop", "wonderful" or "cancelWonderful".
    AsyncTask<> setTopOrWonderfulWithMediaDigestId(qint64 postId, const QString& actionType);
    AsyncTask<> deletePostWithMediaDigestId(qint64 postId);
};
