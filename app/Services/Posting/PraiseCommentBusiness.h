#pragma once

#include "app/ZQ50API/Comment/CommentActions.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// "经验+5，积分+2", without what is 0.
QString gainsText(const QString& experience, const QString& integral);

// Praises a post or an article. It tells the user what that has earned, or that it was praised before; other
// failures are left to its owner.
class PraiseCommentBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(int, praiseNumber, setPraiseNumber) // set to 1 at every praise that is accepted

public:
    AsyncTask<Ref<PraiseCommentRequest>> praiseCommentWithTargetId(const QString& targetId,
                                                                   int commentType = 1,
                                                                   int targetSource = TargetSource::Post,
                                                                   bool isAnonymous = false);
};
