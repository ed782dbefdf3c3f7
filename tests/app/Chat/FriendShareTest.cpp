/*
 * Sends books, pictures, notes and gifts to a chat partner the way a user would, by tapping
 * through the pages, then checks what was stored or what the partner received. A share starts
 * either on a book's page or with a ShareInfo handed straight to SharePopupController; then 沈书瑶 is
 * picked and 发送 tapped. A typed comment travels as a message of its own after the share, which is
 * why two rows are expected so often. The failure tests differ in the moment at which the server
 * or relay stops, and that moment decides whether failed rows are stored or the card stays open.
 */
#include "app/IM/Chat/Cells/ZQChatShareTableViewCell.h"
#include "app/IM/Chat/ZQChatViewController.h"
#include "app/IM/Sharing/ZQKXShareViewController.h"
#include "app/Reader/Actions/BookShare.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50UI/Widgets/PictureViewer.h"
#include "platform/ui/UIApplication.h"
#include "tests/app/Chat/Chatter.h"
#include "tests/app/support/WebHands.h"

namespace {
struct FriendShare : Chatter {
    void sharePictureFromABook() {
        const auto info = make<ShareInfo>();
        info->moduleType = ContentKind::PictureInBook;
        info->title = "红楼梦";
        // The word "cover" in this address matters: APictureFromABookIsSentItself looks for it in
        // the stored message.
        info->imageURL = seller.address("/covers/1900000001_ii_cover.jpg");
        info->image = UIImage(QImage(640, 480, QImage::Format_RGB32));
        SharePopupController::shareController().shareWithInfo(info, ShareChannel::BookFriend,
                                                              navigation()->topViewController());
    }
    void expectFailedShareWithComment() {
        // Rows come in the order of sending, so the share is row 0 and the comment row 1. The
        // assertion keeps rows[1] from being read out of range, but it leaves only this helper,
        // not the test that calls it.
        const auto rows = storedWith(shen);
        ASSERT_EQ(rows.size(), 2);
        EXPECT_EQ(rows[1]->content, "值得重读");
        for (const auto& row : rows)
            EXPECT_EQ(row->sendStatus, ZQChatTextModel::Failed);
    }
};
}

TEST_F(FriendShare, AGuestSharesABookWithAComment) {
    life([&] {
        launch();
        tap("书城");
        inPage::tap("西游记");
        tap("分享");
        tap("分享到书友");
        const auto [account, password] = standin::credentialsOf(lin);
        // QList::value() gives a null pointer instead of reading past the end when the login page
        // shows fewer than two fields.
        const QList<UITextField*> fields = all<UITextField>();
        type(fields.value(0), account);
        type(fields.value(1), password);
        press(Qt::Key_Return);
        tap("搜索书友");
        // The text 没有 occurs in the signature expected next, so that row stays while the one with
        // 在附近转转 goes.
        type("没有");
        see("男神软妹文青学霸一个没有？");
        dontSee("在附近转转");
        type(first<ZQShareSearchMaskView>().textfield, "书瑶");
        EXPECT_EQ(all<ZQShareTableViewCell>().size(), 1);
        tap("沈书瑶");
        type("说点什么吧", "值得重读");
        tap("发送");
        see("分享成功！经验+5，积分+2");
        dontSee("选择书友");
        EXPECT_EQ(phoneOf(shen)->received.size(), 2);
    });
    // This block has no sign-in of its own and relies on the login and messages the first one left
    // behind.
    life([&] {
        openChatWith(shen);
        see("西游记");
        see("值得重读");
        dontSee("重新发送");
        tap("西游记");
        see("吴承恩");
    });
}

TEST_F(FriendShare, ACommentOutlivesAClosedWindow) {
    life([&] {
        signInAs(lin);
        sharePictureFromABook();
        tap("沈书瑶");
        type("说点什么吧", "值得重读");
        // The app goes to the background before it is killed, so this covers a comment kept when
        // the app is put aside, not one lost in the foreground.
        UIApplication::sharedApplication().setApplicationState(UIApplication::Background);
        kill();
    });
    life([&] {
        launch();
        sharePictureFromABook();
        tap("沈书瑶");
        see("值得重读");
        tap("发送");
        see("分享成功！");
        // Sending uses the kept comment up: a second card for the same partner has to open without
        // it.
        sharePictureFromABook();
        tap("沈书瑶");
        dontSee("值得重读");
        tap("取消");
    });
}

TEST_F(FriendShare, APictureFromABookIsSentItself) {
    signInAs(lin);
    sharePictureFromABook();
    tap("沈书瑶");
    tap("发送");
    see("分享成功！");
    EXPECT_FALSE(storedWith(shen)[0]->content.contains("cover"));
    openChatWith(shen);
    tap(first<ZQChatShareTableViewCell>().shareImage);
    // The shared picture is 640 wide; a width above 300 shows that the tap opened it at a useful
    // size.
    EXPECT_GT(first<PictureViewer>().currentImageView()->width(), 300);
}

TEST_F(FriendShare, ANoteOfTheBuiltInBookBringsItsCover) {
    signInAs(lin);
    const auto book = ZQShelfInterface::eBookFromShelf("tang300");
    SharePopupController::shareController().shareWithInfo(BookShare::infoOf(*book, ContentKind::Note),
                                                          ShareChannel::BookFriend,
                                                          navigation()->topViewController());
    tap("沈书瑶");
    tap("发送");
    see("分享成功！");
    openChatWith(shen);
    // The cover may arrive after the cell is shown, so its height is polled. An image that is
    // still null has height 0 and keeps the wait going.
    EXPECT_TRUE(waitUntil(
        [] { return first<ZQChatShareTableViewCell>().shareImage->image().size().height() > 100; }));
}

TEST_F(FriendShare, ANoteIsReadWholeInTheChat) {
    // Both kinds get the same 200 characters, so a difference in height can only come from how the
    // kind lays them out.
    const auto height = [](ContentKind kind) {
        const QVariantMap content{{"shareType", int(kind)}, {"shareContent", QString(200, u'读')}};
        const auto row = ChatStore::messageConfigureWithContent(content, ChatKind::Share, {"shen"});
        return ZQChatShareTableViewCell::cellHeightForModel(*row, "");
    };
    EXPECT_GT(height(ContentKind::Note), height(ContentKind::Book) + 100);
}

TEST_F(FriendShare, OfflineItStaysInTheChatToBeSentAgain) {
    signInAs(lin);
    shareBookFromItsPage();
    tap("沈书瑶");
    type("说点什么吧", "值得重读");
    // The card is complete before the server stops, so only the sending itself can fail. The card
    // then closes and both rows wait in the chat as failed.
    stopServer();
    settle();
    tap("发送");
    EXPECT_EQ(hud(), "连接失败");
    dontSee("选择书友");
    expectFailedShareWithComment();
    EXPECT_EQ(ChatStore::unReadChatMsg().size(), 1) << "the chat is listed";
}

TEST_F(FriendShare, APictureThatIsNotUploadedKeepsTheCard) {
    signInAs(lin);
    sharePictureFromABook();
    tap("沈书瑶");
    type("说点什么吧", "值得重读");
    // Unlike a book, this picture has to be uploaded first. While that fails no row is stored, and
    // the card stays with partner and comment, so the second 发送 needs nothing typed again and
    // yields two rows.
    stopServer();
    tap("发送");
    EXPECT_FALSE(hud().isEmpty());
    EXPECT_TRUE(storedWith(shen).isEmpty());
    startServer();
    tap("发送");
    see("分享成功！");
    EXPECT_EQ(storedWith(shen).size(), 2);
}

// Here the connection breaks once a message changes its status, in the middle of sending, whereas
// the offline test has no server from the start. Both rows must end as failed either way.
TEST_F(FriendShare, AShareThatFailsKeepsItsCommentToBeSentAgain) {
    signInAs(lin);
    shareBookFromItsPage();
    tap("沈书瑶");
    type("说点什么吧", "值得重读");
    QObject::connect(&ZQIMMsgManager::sharedManager(), &ZQIMMsgManager::sendStatusChanged,
                     [this] { seller.relay.stop(); });
    tap("发送");
    expectFailedShareWithComment();
}

TEST_F(FriendShare, AGiftLeadsIntoTheChat) {
    signInAs(lin);
    const auto gift = make<ShareInfo>();
    gift->moduleType = ContentKind::BookGift;
    gift->routeInfo->mediaPacketId = "7001";
    SharePopupController::shareController().shareWithInfo(gift, ShareChannel::BookFriend,
                                                          navigation()->topViewController());
    tap("沈书瑶");
    tap("发送");
    EXPECT_EQ(top<ZQChatViewController>().title(), "沈书瑶");
    see("电子书馈赠");
    // Two controllers mean that the chat lies directly on the root page, with no sharing page left
    // to go back to.
    EXPECT_EQ(navigation()->viewControllers().size(), 2);
}
