/*
 * Checks the page on which a user puts together a plan of up to five books, taken from the list or
 * from the search, and buys it. The fixture's begin opens the page and keeps a pointer to its
 * controller, which the other helpers use, so it has to run first. Books are ticked by their
 * spoken labels, while the choice is read from the controller, so the order of the books is
 * checked as well as the set.
 */
#include "app/ReadingPlan/Custom/ReadPlanCreatePlanViewController.h"
#include "app/ReadingPlan/Detail/ReadPlanDetailController.h"
#include "tests/app/Plans/PlanSteps.h"

using standin::People::lin;

namespace {
struct Creation : AppTest {
    void begin() {
        signInAs(lin);
        PlanSteps::openCreation(*this);
        page = &top<ReadPlanCreatePlanViewController>();
    }
    void choose(const QStringList& books) {
        for (const QString& book : books)
            tap("选择" + book);
    }
    // Titles in the order in which they were chosen, read from the page's model rather than from
    // the cells, some of which may be scrolled away.
    QStringList chosen() const {
        QStringList titles;
        for (const Ref<Trainings>& training : page->choice->selectedTrians)
            titles << training->title;
        return titles;
    }
    void scrollTo(double offset) {
        page->collectionView->setContentOffset({0, offset});
        settle();
    }

    const QStringList fivePoets{"唐诗三百首", "诗经", "宋词三百首", "飞鸟集", "楚辞"};
    // Null until begin has run, and to be set anew when the page is opened again.
    ReadPlanCreatePlanViewController* page = nullptr;
};
}

TEST_F(Creation, APlanIsMadeFromTheListAndTheSearchAndBought) {
    PlanSteps::join(seller.world(), lin, 7011); // with 呐喊
    begin();
    see("林晚晴的诗词歌赋计划");
    choose({"诗经", "唐诗三百首"});
    tap("搜索");
    PlanSteps::searchFor("鲁迅");
    choose({"呐喊"});
    EXPECT_EQ(hud(), "此书已经加入到其他计划中，请重新选择！");
    choose({"朝花夕拾"});
    tap("确定选择");
    EXPECT_EQ(chosen(), QStringList({"诗经", "唐诗三百首", "朝花夕拾"}));

    seller.server.delay = 0.3;
    // The second tap comes while the first request is still unanswered; it must not create a
    // second plan.
    withoutWaiting([&] {
        tap("生成计划");
        tap("生成计划");
    });
    tap("确认支付");
    top<ReadPlanDetailController>();
    see("林晚晴的诗词歌赋计划");
    ASSERT_EQ(seller.requests("createPlan").size(), 1);
    // The ids follow the order of the choice: 诗经, 唐诗三百首, then 朝花夕拾 from the search.
    EXPECT_EQ(seller.requests("createPlan")[0].parameter("mtIds"), "8019,8008,8007");
    // The creation and search pages are gone from the stack, leaving the root and the new plan.
    EXPECT_EQ(navigation()->viewControllers().size(), 2);
}

TEST_F(Creation, ASixthBookIsRefusedAndATickFollowsTheChoice) {
    begin();
    choose(fivePoets);
    choose({"纳兰词"});
    EXPECT_EQ(hud(), "自定义计划最多只能选择5本书！");
    EXPECT_EQ(chosen(), fivePoets);

    scrollTo(0);
    tap("移除唐诗三百首");
    see("(共4本书)");
    // After the removal in the header, every cell found has to agree with the choice, the removed
    // book and the refused sixth one included.
    for (const auto* cell : all<ReadPlanCreatePlanTrainingCollectionViewCell>())
        EXPECT_EQ(cell->selectBtn->isSelected(), chosen().contains(cell->bookNameLabel->text()));
}

TEST_F(Creation, TheChoiceOutlivesTheApplicationButNotThePage) {
    life([&] {
        begin();
        choose({"诗经", "唐诗三百首"});
        pass(3);
        // The application ends without the page having been left, which is what lets the choice
        // survive.
        kill();
    });
    life([&] {
        begin();
        EXPECT_EQ(chosen(), QStringList({"诗经", "唐诗三百首"}));
        see("(共2本书)");
        goBack();
        tap("自定义计划");
        // The page was left and opened anew, so the pointer has to move to the new controller
        // before chosen reads it.
        page = &top<ReadPlanCreatePlanViewController>();
        EXPECT_TRUE(chosen().isEmpty());
    });
}

TEST_F(Creation, ABookThatCostsMoreByNowIsNotBoughtAndShowsItsPrice) {
    begin();
    choose({"诗经"});
    see("计划价：4.19");
    tap("生成计划");
    see("419铃铛");
    seller.world().run("UPDATE books SET price = price + 200 WHERE title = '诗经'");
    tap("确认支付");
    see("价格已变化，请重新购买");
    // The book's price rose by 200 but the plan's by 1.40, from 4.19 to 5.59, so the plan takes 70
    // percent of it.
    see("计划价：5.59");
}

TEST_F(Creation, BooksDroppedInTheSearchMakeRoomAndCanBeConfirmedAlone) {
    begin();
    choose(fivePoets);
    tap("搜索");
    PlanSteps::searchFor("楚辞");
    // A tap on a book that is already chosen drops it, in the search as in the list.
    choose({"楚辞"});
    tap("确定选择");
    EXPECT_EQ(chosen(), fivePoets.first(4));

    choose({"楚辞"});
    tap("搜索");
    PlanSteps::searchFor("词");
    choose({"纳兰词"});
    EXPECT_EQ(hud(), "自定义计划最多只能选择5本书！");
    // Dropping 宋词三百首 first makes five into four, so 纳兰词 now fits and goes to the end of the order.
    choose({"宋词三百首", "纳兰词"});
    tap("确定选择");
    EXPECT_EQ(chosen(), QStringList({"唐诗三百首", "诗经", "飞鸟集", "楚辞", "纳兰词"}));
}

TEST_F(Creation, TheSearchWaitsForWordsAndForgetsAnEarlierKeyword) {
    begin();
    tap("搜索");
    PlanSteps::searchFor("  ");
    EXPECT_TRUE(seller.requests("searchTraining").isEmpty());
    PlanSteps::searchFor("没有这本");
    see("没有找到这本书");

    // The business object is used directly here, since startOver has to come while the earlier
    // request is still open. That request is cancelled, and the one result belongs to the later
    // keyword.
    const auto search = make<ReadPlanSearchBusiness>();
    const auto earlier = search->searchTrainingWithKeyWord("鲁迅");
    search->startOver();
    ended(search->searchTrainingWithKeyWord("楚辞"));
    EXPECT_TRUE(earlier.isCancelled());
    EXPECT_EQ(search->resultArr.size(), 1);

    PlanSteps::searchFor("鲁迅");
    choose({"野草"});
    // Cancelling throws away what was ticked in the search; confirming would have taken it over.
    tap("取消");
    EXPECT_TRUE(chosen().isEmpty());
}

TEST_F(Creation, BooksThatTheServerRefusesAreMarked) {
    begin();
    choose({"诗经", "唐诗三百首", "楚辞"});
    PlanSteps::join(seller.world(), lin, standin::Plans::poems); // on another phone
    tap("生成计划");
    EXPECT_EQ(hud(), "有2本书已经加入到其他计划中，请重新选择！");
    scrollTo(0);
    // This text ends in a half-width mark and the message above in a full-width one, so the two
    // checks look for different texts.
    see("有2本书已经加入到其他计划中，请重新选择!");
    QList<bool> masks;
    for (const auto* cell : all<CreatePlanSelectedBookCell>())
        masks << !cell->maskView->isHidden();
    EXPECT_EQ(masks, QList<bool>({true, true, false}));
}

TEST_F(Creation, TheFoldedHeaderIsPulledByItsHandle) {
    begin();
    CreatePlanHeader& header = first<CreatePlanHeader>();
    choose({"唐诗三百首"});
    scrollTo(300);
    ASSERT_TRUE(header.dragView);
    // The header ends at 30 + 270 = 300, exactly the scroll offset, so it lies just above the
    // visible part.
    EXPECT_EQ(header.frame(), QRectF(0, 30, 375, 270));
    // The handle starts each drag where the last one left it. A pull of 100 springs back to 0, 140
    // opens to 270, 100 upwards springs back to 270, and 140 upwards folds to 0.
    for (const auto& [distance, place] : {std::pair(100, 0), {140, 270}, {-100, 270}, {-140, 0}}) {
        drag("已选书籍", {0, double(distance)});
        EXPECT_EQ(header.dragView->y(), place) << distance;
    }
    tap("已选书籍");
    EXPECT_EQ(header.y(), 300);
    tap("移除唐诗三百首");
    EXPECT_FALSE(header.dragView);
    EXPECT_EQ(header.frame(), QRectF(0, 0, 375, 100));
    EXPECT_FALSE(page->buyPlanBtn->isUserInteractionEnabled());
}

TEST_F(Creation, TheListGoesOnUntilAPageIsEmpty) {
    begin();
    for (int time = 0; time < 5; ++time)
        scrollToEnd();
    EXPECT_EQ(page->collectionView->numberOfItemsInSection(0),
              seller.world().number("SELECT count(*) FROM trainings"));
    // Five scrolls but four requests, the first page's included: after an empty page nothing more
    // is asked for.
    EXPECT_EQ(seller.requests("recommendTraining").size(), 4);
}
