/*
 * Drives the vote and post pages through fixed scenes and draws the screen at chosen points. The
 * PostList stop hands ready-made rows to a list, while the Composer stops work the pages by taps
 * and typing, as a user would. Each stop builds on the state its earlier steps left behind, so
 * moving a step changes the pictures after it. A stop with several pictures names them to keep
 * them apart.
 */
#include "tests/app/support/Tour.h"

#include "standin/posts/Votes.h"
#include "tests/app/Votes/Composer.h"
#include "tests/app/Votes/PostList.h"

TOUR_STOP_F(PostList, PostRows) {
    namespace Posts = standin::Posts;
    launch();
    const auto resolved = post(Posts::discussed);
    // Has to be set before postRow() is given the post below.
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

TOUR_STOP_F(Composer, PublishPostController) {
    writePost({{"objectID", "1"}});
    draw("empty");
    type("标题", "雪天读红楼");
    type("内容", "窗外下着雪，正好读到芦雪庵联诗。湘云抢得最凶，凤姐一句“一夜北风紧”起得最好。");
    pickPhotos("添加图片", {0, 1});
    tap("评分");
    draw();
}

TOUR_STOP_F(Composer, CreateVotePostController) {
    createVote();
    pickPhotos(the("添加图片").at(0), {0});
    fillOptions({"琉璃世界白雪红梅"});
    draw();
    type("主题", "不看盗版，最爱哪一回？");
    tap("文字投票");
    fillOptions({"黛玉葬花", "宝钗扑蝶"});
    tap("发布");
    draw("refused");
}

TOUR_STOP_F(Composer, WordVotePostDetailController) {
    signInAs(standin::People::lin);
    openVote(standin::Posts::wordVote);
    tap("林黛玉");
    draw();
    tap("投票");
    seeGo("投票成功");
    draw("voted");
    tap("全部投票的书友");
    draw("voters");
    openVote(standin::activityVote);
    // Two votes use up the day's chances of this activity, so the next picture shows the page with
    // none left. Cancelling the question then uncovers the page for the last one.
    for (const char* option : {"杜宾", "包拯"}) {
        pass(4);
        tap(option);
        draw("activity");
        tap("投票");
    }
    draw("used-up");
    tap("取消");
    draw("draw");
}

TOUR_STOP_F(Composer, ImageVotePostDetailController) {
    signInAs(standin::People::xu);
    openVote(standin::Posts::imageVote);
    tap("凹晶馆联诗");
    draw();
    see("已投11票");
    tap("投票");
    seeGo("投票成功");
    draw("voted");
}
