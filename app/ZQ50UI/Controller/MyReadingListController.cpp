/*
 * Shows one of up to three child lists below a common header. The lists become children in
 * buildData, and buildUI fits the tabs to their number and selects the first one to show. Each
 * selection marks the tab, swaps the list's view, moves the line under the tabs and refreshes the
 * header, in that order. The header gets its name and total from the current list through
 * MyReadingListDelegate, and a list calls totalCountChanged when its total has changed.
 */
#include "app/ZQ50UI/Controller/MyReadingListController.h"

#include "app/ZQFramework/Category/UnknownNumber.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(MyReadingListController)

namespace {
constexpr double listSwitchSeconds = 0.1;
constexpr double firstAbbreviatedTotal = 100000;

QString shownTotal(const QString& total) {
    if (total.isNull()) return unknownNumber;
    const double number = total.toDouble(); // of things or of yuan
    // "99999" is shown as it came, while "100000" goes to the formatter. An amount loses its
    // fraction there: 123456.78 is passed on as 123456.
    return number < firstAbbreviatedTotal ? total : ZQ50Formater::stringFromUnroundingNumber(quint64(number));
}
}

void MyReadingListDelegate::totalCountChanged() {
    // The delegate is no view controller by type, so this casts across to the page that adopts
    // both. If it is none, or its parent is another kind of page, nothing happens.
    const auto* list = dynamic_cast<UIViewController*>(this);
    if (auto* container =
            qobject_cast<MyReadingListController*>(list ? list->parentViewController() : nullptr))
        container->refreshData();
}

QList<Ref<UIViewController>> MyReadingListController::lists() const {
    QList<Ref<UIViewController>> all{firstController, secondController, thirdController};
    // Unset lists drop out, so the size is the number of lists there are, and an index below it
    // gives a real one.
    all.removeAll(nullptr);
    return all;
}

void MyReadingListController::buildData() {
    ZQViewController::buildData();
    for (const auto& list : lists()) {
        addChildViewController(list);
        list->didMoveToParentViewController(this);
    }
}

void MyReadingListController::buildUI() {
    ZQViewController::buildUI();
    backgroundImageView->setImage(backgroundImage);
    // Three names are always written, so the layout must supply at least three buttons, even where
    // some are collapsed afterwards.
    const QStringList names{firstListName, secondListName, thirdListName};
    for (qsizetype index = 0; index < names.size(); index++)
        listButtons[index]->setTitle(names[index]);
    const qsizetype count = lists().size();
    // One list needs no tabs at all; two need neither the third button nor its line.
    setCollapsed(selectButtonBackground.get(), count < 2);
    setCollapsed(listButtons.last().get(), count < 3);
    thirdSeparateLine->setHidden(count < 3);
    // Collapsing moves the buttons. Their positions and the bounds of listView have to be settled
    // before selectList reads them.
    view()->layoutIfNeeded();
    // The second list is chosen only if it exists: with a single list, showSecondList has no
    // effect.
    if (count > 0) selectList(showSecondList && count > 1 ? 1 : 0);
}

void MyReadingListController::viewDidLayoutSubviews() {
    ZQViewController::viewDidLayoutSubviews();
    // The tabs may have moved, for instance with a new width, and the line must follow the
    // selected one.
    updateSelectLineConstraint();
}

void MyReadingListController::didSelectListButton(UIButton* button) {
    selectList(listButtons.indexOf(button));
    // selectList has already changed the constraint; laying out within the animation makes the
    // line glide to its new place.
    UIView::animate(listSwitchSeconds, [this] { selectButtonBackground->layoutIfNeeded(); });
}

// The index must be valid for both the buttons and lists(). The header is refreshed last because
// delegate() looks at the list that has just become current.
void MyReadingListController::selectList(qsizetype index) {
    for (const auto& button : std::as_const(listButtons))
        button->setSelected(button == listButtons[index]);
    replaceCurrentViewController(*lists()[index]);
    updateSelectLineConstraint();
    refreshData();
}

// The lists stay children, so each keeps its rows and its place. They hear from their views that they appear.
void MyReadingListController::replaceCurrentViewController(UIViewController& list) {
    // Choosing the shown list again leaves its view in place.
    if (&list == current) return;
    list.view()->setFrame(listView->bounds());
    list.view()->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    auto* page = qobject_cast<ZQViewController*>(&list);
    // The container has its own header, so a bar background that the list brings along would be a
    // second one.
    if (UIView* ownBar = page ? page->navigationBarBackground() : nullptr) ownBar->setHidden(true);
    if (current) current->view()->removeFromSuperview();
    current = &list;
    listView->addSubview(list.view());
}

void MyReadingListController::updateSelectLineConstraint() {
    for (const auto& button : std::as_const(listButtons)) {
        // The constraint takes the button's position with the opposite sign: a tab at x = 120
        // gives -120.
        if (button->isSelected()) selectLineConstraint->setConstant(-button->x());
    }
}

void MyReadingListController::refreshData() {
    // There is no delegate before the first selection or when the list doesn't adopt the protocol;
    // the labels then keep their text.
    if (!delegate()) return;
    totalCountNameLabel->setText(delegate()->totalCountName());
    totalCountLabel->setText(shownTotal(delegate()->totalCountNumber()));
}

void MyReadingListController::clickRightNavigationItem() {
    if (delegate()) delegate()->clickRightNavigationItem();
}

#include "moc_MyReadingListController.cpp"
