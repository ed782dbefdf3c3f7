#include "tests/app/Trainings/Training.h"

#include "app/ReadingPlan/Progress/ReadPlanReadingBusiness.h"
#include "app/UserCenter/Shelf/ZQShelfInterface.h"
#include "app/ZQ50API/Plan/PlanActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Now.h"
#include "standin/books/Books.h"

qint64 Training::book() const { return standin::bookTitled(seller.world(), title); }

standin::Row Training::run() const {
    return standin::trainingRunOf(seller.world(), person, standin::trainingOfBook(book()));
}

void Training::join(qint64 planId) { standin::joinPlan(seller.world(), person, planId); }

void Training::joinAndSignIn() {
    setNow(QDate::currentDate().startOfDay().addSecs(12 * 3600)); // far from midnight
    seller.world().setNow(millisecondsSince1970());
    join();
    signInAs(person);
}

void Training::passDays(int days) {
    setNow(currentDateTime().addDays(days));
    seller.world().setNow(millisecondsSince1970());
}

// The plan's first book, as its page offers it.
void Training::openPlan() {
    const auto detail =
        ended(ZQ50API::fetchReadPlanDetailWithPlanId(QString::number(plan))).result()->planDetail;
    const auto page = make<ZQViewController>();
    const auto addButton = [&](const QString& text, double y, const Block& action) {
        const auto button = make<UIButton>();
        button->setFrame({20, y, 200, 44});
        button->setTitle(text);
        button->addTarget(page.get(), action, UIControl::TouchUpInside);
        page->view()->addSubview(button);
    };
    addButton("阅读", 100, [detail, page = page.get(), opener = make<ReadPlanReadingBusiness>()] {
        opener->openBookWithTrainingModel(detail->trainings[0], page, {}, {}, {});
    });
    addButton(title, 160, [detail] {
        CellViewModels rows;
        for (const auto& training : detail->trainings)
            rows << ZQ50TableViewCellViewModel::modelWithNib("", training);
        ZQRoute::route().pushViewWithURL("sb://ReadingPlanSub/ReadPlanStatusContentController",
                                         {{"traingsModel", QVariant::fromValue(detail->trainings[0])},
                                          {"planModel", QVariant::fromValue(detail)},
                                          {"allViewModels", QVariant::fromValue(rows)},
                                          {"indexForDataArr", 0}});
    });
    push(page);
}

void Training::tapRead() { tap(the("阅读").near(title)); }

void Training::readBook() {
    const QString id = QString::number(book());
    openPlan();
    if (!ZQShelfInterface::isBookExist(id)) {
        tapRead();
        waitUntil([&] {
            const auto row = ZQShelfInterface::eBookFromShelf(id);
            return row && row->downloadState == ZQEBook::Downloaded;
        });
    }
    tapRead();
    waitForPages();
}

void Training::waitForPages() {
    if (!waitUntil([] { return content().training.isStartTraning(); })) giveUp("The training does not start");
    settle();
}

void Training::spend(int seconds) { setNow(currentDateTime().addSecs(seconds)); }

void Training::turn(int secondsBefore) {
    spend(secondsBefore);
    tap(forwardSide);
}

void Training::readToTodaysEnd(int secondsAPage) {
    for (int turns = 0; tracker().todayShowFinishRate < 1; ++turns) {
        if (turns > 60) giveUp("Today's task has no end");
        turn(secondsAPage);
    }
}

void Training::tapOnBars(const Target& button) {
    if (reader().controls->isHidden()) tap(pageMiddle);
    tap(button);
}
