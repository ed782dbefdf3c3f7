/*
 * Builds the rows of the user's tab: the head, then for each card a blank row, a title and its
 * icons in rows. The cards are a fixed table of titles, images and actions. The actions travel
 * inside the row models to the icon views, so a new entry needs only a line in the table.
 */
#include "app/UserCenter/Tab/MainPageShowBusiness.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/MyLists.h"
#include "app/Links/OrderPages.h"
#include "app/Links/PlanPages.h"
#include "app/Links/UserPages.h"
#include "app/UserCenter/PointsStore/IntergrationStoreController.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

namespace {
// The icon cell drops entries for which it has no view, so this must not exceed the number of
// views in its layout.
constexpr int entriesInRow = 4;

struct CardEntry {
    QString title;
    QString imageName;
    Block open;
};

struct Card {
    QString title;
    QList<CardEntry> entries;
};

Block withAccount(const Block& open) {
    return [=] {
        // The login is checked at the tap, not when the table is built, so the rows stay right
        // after a login or logout.
        if (isSignedInOrLogIn()) open();
    };
}

// The order here is the order on the page. Entries wrapped in withAccount run their action only
// for a user who is signed in; the others run it directly.
QList<Card> mainPageCards() {
    return {
        {"我的读书",
         {{"读书计划", "UserCenter_ReadPlanLogo", withAccount(openOwnPlansPage)},
          {"读书活动", "UserCenter_ActivityLogo", withAccount([] { openActivitiesPage(); })},
          {"积分商城", "UserCenter_New_jfsc",
           [] { ZQRoute::route().pushView(make<IntergrationStoreController>()); }}}},
        {"我的家当",
         {{"摇一摇", "UserCenter_New_yyy", openShakePage},
          {"签到", "UserCenter_New_qd", withAccount(openDailySignIn)},
          {"订单", "UserCenter_New_dd", MyLists::openOrders},
          {"VIP", "UserCenter_New_by", MyLists::openVip},
          {"充值", "UserCenter_New_cz", openRechargePage},
          {"铃铛", "UserCenter_New_ld", [] { MyLists::openBells(); }},
          {"积分", "UserCenter_New_jf", MyLists::openPoints},
          {"卡券", "UserCenter_New_kq", MyLists::openCardsAndTickets}}},
        {"我的收藏",
         {{"图书", "UserCenter_New_ts", MyLists::openCollectedBooks},
          {"文章", "UserCenter_New_wz", MyLists::openCollectedArticles},
          {"贴子", "UserCenter_New_tz", MyLists::openCollectedPosts},
          {"笔记", "UserCenter_New_bj", MyLists::openNotes}}},
        {"我的圈子",
         {{"频道", "UserCenter_New_pd", MyLists::openChannels},
          {"书吧", "UserCenter_New_sb", MyLists::openBars},
          {"发布", "UserCenter_New_fb", MyLists::openPublications},
          {"书友", "UserCenter_New_sy", withAccount(openFriendsPage)}}},
        {"其他",
         {{"意见反馈", "UserCenter_New_fk", openFeedbackPage},
          {"收货地址", "UserCenter_New_dz", withAccount(openAddressesPage)}}},
    };
}
}

// The present table gives 17 rows: 1 head, 5 blanks, 5 titles and 6 rows of icons.
void MainPageShowBusiness::configModelForMainPage() {
    CellViewModels rows;
    const auto add = [&](const QString& identifier, const QVariant& model = {}) {
        rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier(identifier, model);
    };
    add("MainPageHeadCell");
    for (const Card& card : mainPageCards()) {
        add("MainPageBlankCell");
        add("MainPageTitleCell", QVariantMap{{"title", card.title}});
        QVariantList icons;
        // The keys must match those that MainPageFunctionView::setModel reads, and the action must
        // be stored as a Block, or the view gets an empty one.
        for (const CardEntry& entry : card.entries)
            icons << QVariantMap{{"content", entry.title},
                                 {"imageName", entry.imageName},
                                 {"open", QVariant::fromValue(entry.open)}};
        // The 8 entries of the second card make rows from 0 and 4. A card of 3 makes one short
        // row, since mid() stops at the end of the list.
        for (qsizetype first = 0; first < icons.size(); first += entriesInRow)
            add("MainPageIconGroupCell", icons.mid(first, entriesInRow));
    }
    // Set once, when the list is complete, so nobody sees half of the rows.
    setModel(QVariant::fromValue(rows));
}

#include "moc_MainPageShowBusiness.cpp"
