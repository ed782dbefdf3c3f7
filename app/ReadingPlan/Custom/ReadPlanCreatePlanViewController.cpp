/*
 * Lets the user pick books from the recommended ones, names the plan on the header's card, creates
 * it on the server and buys it. Taps on the grid, deletions in the header and the search page's
 * outcome change the same choice->selectedTrians, and showChoice then redraws the page and stores
 * the draft. Buying runs as one chain: create the plan, take over its current prices, pay, enter
 * the plan. Failures of that chain end in showFailure, which also marks books that the server
 * found in other plans.
 */
#include "app/ReadingPlan/Custom/ReadPlanCreatePlanViewController.h"

#include "app/Common/SignInFirst.h"
#include "app/Services/Plans/JoinedPlan.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Shared/Plans/PlanBars.h"
#include "app/ZQ50API/Plan/PlanActions.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/Controller/Stacked.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ReadPlanCreatePlanViewController)

ReadPlanCreatePlanViewController::~ReadPlanCreatePlanViewController() { LogInfo("自定义计划页面dealloc"); }

Schemes ReadPlanCreatePlanViewController::schemes() const {
    return {{"tagId", {Scheme::Required, "NSNumber"}},
            {"tagName", {Scheme::Required, "NSString"}},
            {"planCount", {Scheme::Required, "NSNumber"}},
            {"fromType", {Scheme::Required, "NSUInteger"}}};
}

// The order matters: the header has to exist before keepDraft, since restoring a draft calls
// showChoice, which draws into the header. The first page is asked for last, when there is a grid
// to show it.
void ReadPlanCreatePlanViewController::buildUI() {
    TrainingGridController::buildUI();
    buildBar();
    header = UINib::view<CreatePlanHeader>("CreatePlanHeader");
    header->putInto(collectionView.get());
    header->planInfoView->setTagName(tagName);
    connect(header->planInfoView.get(), &CreatePlanPlanInfoView::tapped, this,
            [this] { ZQRoute::route().dismissView(this); });
    // A deletion in the header takes the same path as the outcome of a search, with nothing added
    // and one book dropped.
    connect(header.get(), &CreatePlanHeader::bookDeleted, this,
            [this](const Ref<Trainings>& book) { selectedItems({}, {book}); });
    keepDraft();
    showChoice();
    loadData({});
}

// What was chosen when the application ended is chosen again.
void ReadPlanCreatePlanViewController::keepDraft() {
    // An empty choice is written as an empty map, not as a map with an empty list.
    const auto read = [this] {
        QVariantList books;
        for (const Ref<Trainings>& training : std::as_const(choice->selectedTrians))
            books << training->toDictionary();
        return books.isEmpty() ? QVariantMap() : QVariantMap{{"books", books}};
    };
    // Replaces the choice instead of adding to it, so restoring twice doesn't double the books. An
    // entry that can't be turned into a Trainings is skipped.
    const auto show = [this](const QVariantMap& kept) {
        choice->selectedTrians.clear();
        for (const QVariant& book : kept["books"].toList())
            if (const auto training = ZQModel::modelWithDictionary<Trainings>(book.toMap()))
                choice->selectedTrians << training;
        showChoice();
    };
    const Ref<Draft> draft = Draft::of("planDraft");
    draft->forgetWhenClosed();
    // The returned block is called by showChoice, so each redraw of the choice also brings the
    // draft up to date.
    keepChoice = keepForm(*this, draft, read, show);
}

void ReadPlanCreatePlanViewController::buildBar() {
    PlanPage::dressBar(*this, {}, 0, [] { ZQRoute::route().dismissView(); });
    const auto title = make<UIView>(QRectF(0, 0, 150, 40));
    const auto label = PlanBars::titleLabel("读书计划", {100, 40});
    label->setTextAlignment(NSTextAlignment::Right);
    const auto info = PlanBars::button("ReadPlan_info_btn", "计划说明", this, PlanPage::showInstructions);
    info->setFrame({100, 0, 40, 40});
    title->addSubview(label);
    title->addSubview(info);
    navigationItem()->setTitleView(title);
    navigationItem()->setRightBarButtonItems(
        {spacer(), PlanBars::item("ReadPlan_search", "搜索", this, [this] { goSearchAction(); })});
}

// Asks for the next page; the business itself counts which one that is. The parameter is not used.
void ReadPlanCreatePlanViewController::loadData(const QVariant&) {
    const AsyncTask<> page = tellServersWords(trainingBusiness->getReadingPlanRecommendTraining(tagId));
    // The loading cover is for an empty grid. While further pages load, the books already there
    // stay visible and the footer shows the progress.
    if (trainingBusiness->resultArr.isEmpty()) showLoadingWhile(this, page);
    // Runs after success and failure alike. A failed page leaves the model unchanged, so showPages
    // doesn't run and the footer has to be released here.
    page.continueWith(this, [this](const AsyncTask<>& ended) {
        endLoadingMore(bool(ended.takeError()));
        if (const QString& address = trainingBusiness->imgUrl; !address.isEmpty())
            header->topBGImageView->setImageWithURL(address, UIImage::imageNamed("ReadPlan_custom_bgMask"));
    });
}

ZQPromptMetadata ReadPlanCreatePlanViewController::promptMetadataForError(int code) {
    return code == emptyResult ? ZQPromptMetadata{"blank_none", "这个主题还没有可选的书", refreshAnswer()}
                               : ZQPromptMetadata();
}

// A chosen book can be taken out even when the plan is full, because the limit is checked only on
// the way in. The caller redraws afterwards.
void ReadPlanCreatePlanViewController::toggle(const Ref<Trainings>& training) {
    TrainingList& chosen = choice->selectedTrians;
    if (isChosen(*training)) return removeBookOf(chosen, *training);
    if (!PlanChoice::refuseWhenFull(chosen.size())) chosen << training;
}

// Takes over a finished edit in one go. With A and B chosen, added C and dropped A, the choice
// becomes B, C. The books are matched by removeBookOf, not by their place in the list.
void ReadPlanCreatePlanViewController::selectedItems(const TrainingList& added, const TrainingList& dropped) {
    for (const Ref<Trainings>& training : dropped)
        removeBookOf(choice->selectedTrians, *training);
    choice->selectedTrians << added;
    showChoice();
}

// Everything that depends on the choice is refreshed here: the ticks in the grid, the header, the
// buy button and the draft. Code that changes selectedTrians must call it afterwards. keepChoice
// is still empty while buildUI is restoring the draft, hence the test.
void ReadPlanCreatePlanViewController::showChoice() {
    TrainingGridController::showChoice();
    header->show(*choice);
    PlanPage::setCanGoOn(*buyPlanBtn, !choice->selectedTrians.isEmpty());
    if (keepChoice) keepChoice();
}

void ReadPlanCreatePlanViewController::viewWillAppear(bool animated) {
    TrainingGridController::viewWillAppear(animated);
    collectionView->reloadData(); // the search may have found books to be in other plans
}

void ReadPlanCreatePlanViewController::goSearchAction() {
    const auto search = make<ReadPlanCreatePlanSearchViewController>();
    search->delegate = this;
    // Both pages hold the same PlanChoice object, so books that the search finds to be in other
    // plans are marked here too. The search must not write selectedTrians directly, but report
    // through the delegate.
    search->choice = choice;
    ZQRoute::route().pushView(search);
}

// Does nothing while no book is chosen or the user is not signed in; in the second case the login
// is offered, and the user has to tap again.
void ReadPlanCreatePlanViewController::buyPlanAction() {
    if (choice->selectedTrians.isEmpty() || !isSignedInOrLogIn()) return;
    const CreatePlanPlanInfoView& card = *header->planInfoView;
    const auto send = [&] {
        const auto creation = keepWhile(
            this, ReadPlanRecommendTrainingBusiness::createPlan(
                      choice->selectedTrians, card.planNameLabel->text(), card.planDescLabel->text()));
        showIfSlow(creation.withoutValue());
        return creation.then(this, [this](const Ref<PlanDetail>& plan) {
            // The user may have left while the plan was being created. A plan that costs something
            // is then not bought, so no payment is asked for on another page; a free one goes on.
            if (plan->planPrice > 0 && !isStacked(*this)) return AsyncTask<>::cancelled();
            showPricesOf(*plan);
            return buyReadPlan(plan); // which asks, and shows by itself that it waits
        });
    };
    // Errors from creating and from buying both arrive here, so neither step shows its own.
    sendAhead(*this, "create", send).continueWithError(this, [this](const AsyncTask<>& failed) {
        showFailure(failed.takeError());
    });
}

// They may have changed since the list was loaded, or the choice was kept.
void ReadPlanCreatePlanViewController::showPricesOf(const PlanDetail& plan) {
    // The same book can be one object in the choice, from a search or a draft, and another in the
    // recommended list. Both lists are walked and matched by mediaId, so that the header and the
    // grid show the same price.
    for (const Ref<Trainings>& now : plan.trainings)
        for (const Ref<Trainings>& shown : choice->selectedTrians + trainingBusiness->resultArr)
            if (shown->mediaId == now->mediaId) shown->trainingPrice = now->trainingPrice;
    showChoice();
}

AsyncTask<> ReadPlanCreatePlanViewController::buyReadPlan(const Ref<PlanDetail>& plan) {
    // fromType comes from the route and may be out of range. It is unsigned, so testing the upper
    // end is enough; a larger value counts as Nowhere.
    const quint64 way = fromType <= JoinedPlan::BackToMark ? fromType : quint64(JoinedPlan::Nowhere);
    return IapManager::defaultIapManager()
        .buyReadingPlanWithPlanId(plan->planId, plan->planPrice)
        .then(nullptr, [plan, way, page = QPointer(this)](
                           const IapManager::Purchase&) { JoinedPlan::enter(plan, way, page); })
        .continueWithError(this, [this, id = QString::number(plan->planId)](const AsyncTask<>& refused) {
            // A changed price is fetched and shown, but nothing is bought at the new price without
            // another tap. The refusal is still passed on, so its message appears as well.
            if (refused.error().code == Refusal::PriceChanged)
                PlanPage::planOf(ZQ50API::fetchReadPlanDetailWithPlanId(id))
                    .then(this, [this](const Ref<PlanDetail>& now) { showPricesOf(*now); });
            return refused;
        });
}

// For most codes the server's message is shown as it is. For books in other plans the message is
// data: "12,34" means two books, which are added to errorMediaIds so that the grid masks them.
void ReadPlanCreatePlanViewController::showFailure(const Error& error) {
    constexpr int booksInOtherPlans = 700021; // the message is their ids
    if (!error) return;
    if (error.code != booksInOtherPlans) return void(ZQHUD::alertWithMessage(error.message));
    const QStringList books = error.message.split(',', Qt::SkipEmptyParts);
    choice->errorMediaIds.unite({books.begin(), books.end()});
    ZQHUD::alertWithMessage(QString("有%1本书已经加入到其他计划中，请重新选择！").arg(books.size()));
    showChoice();
    // The alert counts the books of this answer, the header those known so far. If 12 and 56 were
    // known and the answer is "12,34", the alert says 2 and the header 3.
    header->planInfoView->showRefusal(choice->errorMediaIds.size());
}

#include "moc_ReadPlanCreatePlanViewController.cpp"
