/*
 * Searches trainings by keyword and collects changes to the shared plan choice without touching
 * it. New books go to selectedTriansNew and books to be taken out go to deletedTrians; what counts
 * as chosen is worked out from these two and choice->selectedTrians. A pause in typing starts a
 * fresh search, which drops the unconfirmed changes. Confirming hands both lists to the delegate
 * and closes the page, while cancelling closes it and leaves the choice as it was.
 */
#include "app/ReadingPlan/Custom/ReadPlanCreatePlanSearchViewController.h"

#include "app/Shared/Plans/PlanBars.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"

REGISTER_CLASS(ReadPlanCreatePlanSearchViewController)

ReadPlanCreatePlanSearchViewController::~ReadPlanCreatePlanSearchViewController() {
    // A pause still running would otherwise outlast the page it is to search for.
    if (typingPause) typingPause->invalidate();
    LogInfo("训练搜索页dealloc");
}

void ReadPlanCreatePlanSearchViewController::buildUI() {
    TrainingGridController::buildUI();
    PlanBars::setColor(*this, PlanBars::lightColor);
    promptEdgeInsets = makeInsets(64, 0, 0, 0); // the search bar stays within reach
    showChoice();
}

void ReadPlanCreatePlanSearchViewController::viewWillAppear(bool animated) {
    TrainingGridController::viewWillAppear(animated);
    // Hidden only while this page is in sight; viewWillDisappear() shows it again, through the
    // route's navigation controller.
    if (navigationController()) navigationController()->setNavigationBarHidden(true, animated);
}

void ReadPlanCreatePlanSearchViewController::viewDidAppear(bool animated) {
    TrainingGridController::viewDidAppear(animated);
    textField->becomeFirstResponder();
}

void ReadPlanCreatePlanSearchViewController::viewWillDisappear(bool animated) {
    TrainingGridController::viewWillDisappear(animated);
    view()->endEditing();
    if (const auto navigation = ZQRoute::route().navigationController())
        navigation->setNavigationBarHidden(false, animated);
}

void ReadPlanCreatePlanSearchViewController::keywordTyped() {
    // Each change restarts the second of waiting: changes at 0, 0.4 and 0.9 s lead to one search
    // at 1.9 s.
    if (typingPause) typingPause->invalidate();
    typingPause = Timer::once(1, this, [this](Timer&) { searchFieldValueChanged(); });
}

void ReadPlanCreatePlanSearchViewController::searchFieldValueChanged() {
    // Marked text is still being composed in an input method, as with pinyin, and is not yet a
    // word to search for.
    if (textField->markedTextRange()) return;
    searchBusiness->startOver();
    // Both lists are emptied before showChoice(), which reads them to set the confirm button.
    selectedTriansNew.clear();
    deletedTrians.clear();
    showChoice();
    loadData({});
}

void ReadPlanCreatePlanSearchViewController::loadData(const QVariant&) {
    // Without a keyword nothing is asked: an old error goes, the default view comes back and the
    // results are cleared.
    if (textField->text().trimmed().isEmpty()) {
        setError({});
        defaultView->setHidden(false);
        return searchBusiness->clear();
    }
    tellServersWords(searchBusiness->searchTrainingWithKeyWord(textField->text()))
        .continueWith(this, [this](const AsyncTask<>& search) { showResults(search); });
}

void ReadPlanCreatePlanSearchViewController::showResults(const AsyncTask<>& search) {
    // Comes before the check for cancelling, so that loading ends for a cancelled search too.
    // Beyond that, a cancelled search changes neither the error nor the views.
    endLoadingMore(bool(search.error()));
    if (search.isCancelled()) return;
    setError(search.takeError());
    if (search.error()) return;
    defaultView->setHidden(true);
    searchNoneView->setHidden(!searchBusiness->resultArr.isEmpty());
}

bool ReadPlanCreatePlanSearchViewController::isChosen(const Trainings& training) const {
    // Either newly picked here, or in the plan already and not marked to be taken out.
    return hasBookOf(selectedTriansNew, training) ||
           (hasBookOf(choice->selectedTrians, training) && !hasBookOf(deletedTrians, training));
}

void ReadPlanCreatePlanSearchViewController::toggle(const Ref<Trainings>& training) {
    view()->endEditing(); // the keyboard covers the button that confirms
    // deletedTrians holds only books of the plan, so the count comes out right: 4 in the plan, 1
    // taken out and 2 new make 5, and a sixth is refused. Taking a book out is not subject to the
    // limit.
    const qsizetype chosen = choice->selectedTrians.size() - deletedTrians.size() + selectedTriansNew.size();
    if (!isChosen(*training) && PlanChoice::refuseWhenFull(chosen)) return;
    // A book of the plan is switched in deletedTrians, any other in selectedTriansNew. A second
    // tap removes the entry again, so switching a book twice leaves no change behind.
    TrainingList& changes = hasBookOf(choice->selectedTrians, *training) ? deletedTrians : selectedTriansNew;
    if (hasBookOf(changes, *training)) return removeBookOf(changes, *training);
    changes << training;
}

void ReadPlanCreatePlanSearchViewController::showChoice() {
    TrainingGridController::showChoice();
    const bool showsChosen = std::ranges::any_of(
        searchBusiness->resultArr, [this](const Ref<Trainings>& each) { return isChosen(*each); });
    // A book that was taken out no longer counts as chosen among the results, so removals have to
    // be checked separately to be confirmable.
    PlanPage::setCanGoOn(*confirmBtn, showsChosen || !deletedTrians.isEmpty());
}

void ReadPlanCreatePlanSearchViewController::confimChoiceAction() {
    if (delegate)
        delegate->selectedItems(std::exchange(selectedTriansNew, {}), std::exchange(deletedTrians, {}));
    cancelSearchAction();
}

void ReadPlanCreatePlanSearchViewController::cancelSearchAction() { ZQRoute::route().dismissView(this); }

#include "moc_ReadPlanCreatePlanSearchViewController.cpp"
