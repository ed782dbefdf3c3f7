/*
 * Checks what records work out from their fields: prices, remaining time, months, class names and
 * rows of a ranking. The tests use plain TEST without the app fixture or a seller; they fill a
 * record by hand or decode a short JSON text. parsedRecord() gives the map for decoding a single
 * model, while answerWithData() puts the text into a successful answer and decodes it as a whole
 * response.
 */
#include "app/ZQ50API/Activity/ActivityRanking.h"
#include "app/ZQ50API/Bar/BarSquare.h"
#include "app/ZQ50API/Book/BookRecords.h"
#include "app/ZQ50API/People/OtherCenter.h"
#include "platform/core/Now.h"
#include "platform/core/Properties.h"
#include "tests/app/support/AppTest.h"

#include <QJsonDocument>

namespace {
// Malformed text gives an empty map and no error, so a slip in a literal is noticed only when the
// model is decoded.
QVariantMap parsedRecord(const QByteArray& json) { return QJsonDocument::fromJson(json).toVariant().toMap(); }

template <typename Answer>
Ref<Answer> answerWithData(const QByteArray& data) {
    // The envelope has status code 0 and a systemDate, so that the outcome depends on the data
    // alone. The data must be a complete JSON value, because it is pasted in as it stands.
    return ZQAPI::loadWithJSONData<Answer>(R"({"status": {"code": 0}, "systemDate": 1, "data": )" + data +
                                           "}");
}
}

TEST(BookRecords, APaperBookCostsItsLowestOffer) {
    // Offers of zero or less do not count: with 0 and 0 the price stays 59, and with -1 and 70 as
    // well, since 70 is dearer. With 49 and 45 the mobile offer wins at 45; with 39 and 45 the
    // promotion wins, so the price is not a mobile one.
    for (const auto& [promotion, mobile, price, isMobile] :
         {std::tuple(0, 0, 59, false), {49, 45, 45, true}, {39, 45, 39, false}, {-1, 70, 59, false}}) {
        const auto book = make<PaperBookModel>();
        book->price = 59;
        book->promoPrice = promotion;
        book->exclusivePrice = mobile;
        EXPECT_EQ(book->bs_price(), price);
        EXPECT_EQ(book->isMobilePrice(), isMobile);
    }
}

TEST(BookRecords, ALoanNeverHasLessThanNoTimeLeft) {
    const auto book = make<EBookModel>();
    const quint64 now = millisecondsSince1970(), hour = 3'600'000;
    book->borrowEndTime = now + hour;
    // No systemDate has been set yet, so the time is counted from the clock. The minute of
    // tolerance covers what passes between reading the clock and this call.
    EXPECT_NEAR(double(book->durationForBorrowRemain()), hour, 60'000);
    // Once systemDate is set, it replaces the clock. The loan ended an hour before it, which must
    // read as 0 and not as a negative or wrapped number.
    book->systemDate = now + 2 * hour;
    EXPECT_EQ(book->durationForBorrowRemain(), 0u);
    // Zero makes the record fall back to the clock, so the same limit is tested on the other path.
    book->systemDate = 0;
    book->borrowEndTime = now - hour;
    EXPECT_EQ(book->durationForBorrowRemain(), 0u);
}

TEST(PostRecords, OnlyPostsOfTheirKindNeedAVoteOrAnActivity) {
    QVariantMap post =
        parsedRecord(R"({"content": "", "isPraise": 0, "cardType": 0, "postType": 0, "createDateLong": 1})");
    QVariantMap author;
    // Filling every property that UserBaseInfo declares keeps the author complete when a property
    // is added, so a refusal below comes from the post's type.
    for (const QString& key : ownProperties(UserBaseInfo::staticMetaObject))
        author[key] = "1";
    post["userBaseInfo"] = author;
    for (const auto& [type, decodes] :
         {std::pair(33, true), {41, true}, {31, false}, {32, false}, {60, false}}) {
        post["type"] = type;
        EXPECT_EQ(bool(ZQModel::modelWithDictionary<BarPostListModel>(post)), decodes) << type;
    }
    // The post still has type 60 from the last round, which was refused there. Adding
    // planActivityInfo is what lets it decode now. The price counts hundredths, so 1990 reads as
    // 19.90.
    post["planActivityInfo"] = QVariantMap{{"planPrice", 1990}};
    EXPECT_EQ(ZQModel::modelWithDictionary<BarPostListModel>(post)->planActivityInfo->planPriceInfo(),
              "￥19.90");
}

TEST(BarRecords, AModulesClassFollowsItsContent) {
    // The first module has both kinds of content, though empty, and the second has neither. Both
    // answer types read the same data and choose different classes for it.
    const QByteArray data =
        R"({"squareInfo": [{"module": {}, "tagContent": [], "articleContent": []}, {"module": {}}]})";
    const auto classes = [](const auto& answer) {
        return answer->dataArray[0]->className() + ' ' + answer->dataArray[1]->className();
    };
    // In a BarSquareModel tagContent decides even when articleContent is present too, and a bare
    // module becomes a BarContentModelWrap.
    EXPECT_EQ(classes(answerWithData<BarSquareModel>(data)), "TagContentModelWrap BarContentModelWrap");
    EXPECT_EQ(classes(answerWithData<BarHotPostWrap>(data)), "BarHotPostListModelWrap ModuleModel");
}

TEST(PlanRecords, WorkOutPricesMonthsAndWhatIsLeftOfToday) {
    const auto plan = ZQModel::modelWithDictionary<PlanDetail>(parsedRecord(
        R"({"planPrice": 5, "status": 2, "trainings": [{"dailyTargetFinishRate": 0.02, "todayFinishRate": 0.0052}, {}]})"));
    EXPECT_EQ(plan->planPriceStr(), "计划价：￥0.05");
    EXPECT_EQ(plan->trainings[0]->trainPriceStr(), "价格：免费");
    // 0.75 is what comes out when 0.0052 is taken as 0.005: (0.02 - 0.005) / 0.02. The unrounded
    // rates would give 0.74.
    EXPECT_DOUBLE_EQ(plan->trainings[0]->todayUncompletedFinishedRate(), 0.75);
    // This training has no daily target, so there is nothing to divide by and the rate has to be
    // 0.
    EXPECT_EQ(plan->trainings[1]->todayUncompletedFinishedRate(), 0);
    plan->beginTime = QDateTime({2025, 11, 20}, {15, 0}).toMSecsSinceEpoch();
    plan->processEndTime = QDateTime({2026, 2, 1}, {9, 0}).toMSecsSinceEpoch();
    EXPECT_EQ(plan->startDate(), QDate(2025, 11, 20).startOfDay());
    // Every calendar month that is touched counts: November, December, January and February make
    // 4, though the plan lasts less than two and a half months.
    EXPECT_EQ(plan->showMonthCount(), 4);
}

TEST(ActivityRecords, TheUsersOwnRowLeadsTheRanking) {
    const auto answer = answerWithData<ActivityDetailRequest>(
        R"({"myTrainingRank": {"myRankIndex": 4}, "trainingTops": [{"myRankIndex": 2}, {}]})");
    QStringList rows;
    // Joins the mark of the user's own row and the icon name, so one list checks order, mark and
    // icon. Rank 2 gives "0ReadPlan_second"; rank 4 and a missing rank have no icon.
    for (const auto& member : answer->members())
        rows << QString::number(member->showMyRank) + member->rankIconName();
    EXPECT_EQ(rows, (QStringList{"1", "0ReadPlan_second", "0"}));
}

TEST(PeopleRecords, APartThatFailedCostsTheOthersNothing) {
    // Each part brings its own status. The channel part fails with code 7 and the reading part is
    // absent; both must end as null while the plan list still decodes.
    const auto answer = answerWithData<OtherCenterRequest>(R"({"result": {
        "getMyChannelInfo": {"status": {"code": 7}},
        "myPlanList": {"status": {"code": 0}, "systemDate": 1, "data": {"myPlanList": [{"planId": 3}]}}}})");
    ASSERT_TRUE(answer && answer->planListRequest);
    EXPECT_EQ(answer->planListRequest->myPlanList[0]->planId, 3);
    EXPECT_FALSE(answer->channelInfoRequest || answer->readingBookRequest);
}
