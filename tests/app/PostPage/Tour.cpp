#include "tests/app/support/Tour.h"

#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/posts/Posts.h"
#include "standin/users/People.h"
#include "tests/app/PostPage/PickPhotos.h"

TOUR_STOP(PostContentController) {
    signInAs(standin::People::zhou);
    open("code://PostContentController", {{"mediaDigestID", standin::Posts::discussed}});
    draw();
    scrollToEnd();
    draw("comments");
    goBack();
    open("code://PostContentController", {{"mediaDigestID", 1}});
    draw("deleted");
}

TOUR_STOP(PostLongNames) {
    standin::World& world = seller.world();
    world.run("UPDATE users SET nickName = '住在大观园东北角的' || nickName || '和她的二十四只猫'");
    world.run("UPDATE bars SET name = '红楼梦与明清白话小说爱好者读书会' WHERE id = 5001");
    world.update("posts", standin::Posts::discussed, {{"isTop", 1}, {"userId", standin::People::shen}});
    signInAs(standin::People::shen);
    open("code://PostContentController", {{"mediaDigestID", standin::Posts::discussed}});
    draw();
    scrollToEnd();
    draw("comments");
    open("code://PostContentController", {{"mediaDigestID", standin::Posts::wordVote}});
    draw("vote");
    open("xib://ZQBookBarViewController", {{"barID", "5001"}});
    scrollToEnd();
    draw("rows");
}

TOUR_STOP(PostDetailController) {
    signInAs(standin::People::lin);
    open("xib://PostDetailController", {{"mediaDigestID", standin::Posts::withPictures}});
    draw();
    pickPhotos(3);
    type("我有重要的见解！", "去年秋天我也去过，拍了几张，和书里写的潇湘馆对照着看很有意思。");
    draw("writing");
    press(Qt::Key_Return);
    pass(4);
    draw("sent");
}

TOUR_STOP(NewPostDetailController) {
    signInAs(standin::People::shen);
    open("sb://CommentSystem/NewPostDetailController",
         {{"contentId", QString::number(standin::Posts::rules)}, {"comeFromWhere", 3}});
    draw();
}
