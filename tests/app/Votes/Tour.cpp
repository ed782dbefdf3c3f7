#include "tests/app/support/Tour.h"

#include "tests/app/Votes/PostList.h"

TOUR_STOP_F(PostList, PostRows) {
    namespace Posts = standin::Posts;
    launch();
    const auto resolved = post(Posts::discussed);
    resolved->isResolve = true;
    show({pinnedPostRow(post(Posts::rules)), pinnedPostRow(post(Posts::wordVote)), postRow(resolved),
          postRow(post(Posts::withPictures))});
    draw();
    show({postRow(post(Posts::wordVote)), postRow(post(Posts::imageVote))});
    draw("votes");
    const auto activity = activityPost(35);
    activity->planActivityInfo->userBaseInfo = activity->userBaseInfo;
    show({postRow(activity),
          ZQ50TableViewCellViewModel::modelWithNib("RecommendActivityCell", activity->planActivityInfo)});
    draw("activity");
}
