/*
 * Asks for a bar's name and searches the existing bars as it is typed, so that the user can join
 * one or create a new one. Typing and changes of the draft both lead through textFieldDidChange to
 * searchContentWithString, which remembers the word and loads; the answer returns through the
 * model to showBars. A row without a barId stands for the offer to create, and the methods that
 * load, draw and select rows all go by that. Creating needs a signed-in user whose record allows
 * it.
 */
#include "app/BookBar/Create/CreateBarNameController.h"

#include "app/BookBar/Create/CompleteController.h"
#include "app/BookBar/Create/CreateBarBriefController.h"
#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Links/BarPages.h"
#include "app/Services/Posting/Composing.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSString/RemoveEmoji.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(CreateBarNameController)

namespace {
// Unit by unit, so that a place in it is the same place in the text.
QString withoutCaseAndWidth(QString text) {
    // A full-width "Ａ" decomposes to "A" and is lowered to "a", so it matches either case at
    // either width. Each unit is replaced by exactly one other, which keeps the length.
    for (QChar& unit : text)
        if (unit.decompositionTag() == QChar::Wide || unit.decompositionTag() == QChar::Narrow)
            unit = unit.decomposition().front().toLower();
        else
            unit = unit.toLower();
    return text;
}

// The name as searched and counted; the field itself keeps its spaces and emoji until the text is
// cut.
QString nameIn(const UITextField& field) { return removedEmojiString(field.text()).remove(' '); }
}

void CreateBarNameController::buildData() {
    ZQViewController::buildData();
    business = barListBusiness;
    textField->setLeftView(make<UIView>(QRectF(0, 0, 10, 30)));
    tableView->setDataSource(this);
    tableView->setDelegate(this);
    connect(business.get(), &ZQBusiness::modelChanged, this,
            [this] { showBars(business->model().value<QList<Ref<CreateBarListModel>>>()); });
    // A failed search is passed on as the page's business error, which showBars clears again with
    // the next result.
    connect(barListBusiness.get(), &BarListBusiness::loadErrorChanged, this,
            [this] { business->setError(barListBusiness->loadError()); });
}

void CreateBarNameController::buildUI() {
    ZQViewController::buildUI();
    draft->forgetWhenClosed();
    draft->bind(*textField, "name");
    draft->follow(this, [this] { textFieldDidChange(); }); // the field tells only of typing
    UserInfo::getPersonalInfoWithPubId(UserInfo::sharedInstance().userPubId); // its level may have risen
}

void CreateBarNameController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    textField->becomeFirstResponder();
}

// What was written on the later steps is there again when one goes on, but it goes with this page.
bool CreateBarNameController::navigationControllerShouldPop(UINavigationController*) {
    // The name alone doesn't count. Once a brief or tags are in the draft, leaving is left to
    // leaveComposingPage and the pop is refused here.
    const bool hasMore = draft->value("brief").isValid() || draft->value("tags").isValid();
    if (hasMore) leaveComposingPage(*this, true);
    return !hasMore;
}

void CreateBarNameController::textFieldDidChange() {
    constexpr int longestName = 20;
    const QString word = nameIn(*textField);
    // While the input method is composing, a name over 20 is searched as it stands and not cut,
    // since replacing the text would break the input.
    if (word.size() <= longestName || textField->markedTextRange()) return searchContentWithString(word);
    const QString cut = cutToWholeCharacters(word, longestName);
    textField->setText(cut);
    ZQHUD::alertWithMessage("最多只能输入20个字哦！", view());
    // Setting the text isn't typing, so the search is started here. Should the change be reported
    // all the same, the equal word ends the second call.
    searchContentWithString(cut);
}

void CreateBarNameController::searchContentWithString(const QString& word) {
    // A typed space or emoji leaves the word as it was and causes no new search.
    if (word == searchWord) return;
    searchWord = word;
    if (!word.isEmpty()) return loadData({});
    // With no word there is nothing to ask; the pending request is stopped first, so that a late
    // answer doesn't fill the list just emptied.
    barListBusiness->stopAsking("name");
    showBars({});
}

// Until its answer is there, the name is not offered.
void CreateBarNameController::loadData(const QVariant&) {
    createButton->setEnabled(false);
    // Takes out the offer, which still names the previous word; the bars found stay until the new
    // answer. The table is reloaded only if a row was removed.
    if (barListArray.removeIf([](const auto& bar) { return bar->barId.isNull(); })) tableView->reloadData();
    barListBusiness->loadBarListWithBarName(searchWord);
}

void CreateBarNameController::showBars(const QList<Ref<CreateBarListModel>>& bars) {
    business->setError({});
    // The button stands in for an empty list: it is shown when no bar was found and enabled if
    // there is a word.
    createButton->setHidden(!bars.isEmpty());
    createButton->setEnabled(bars.isEmpty() && !searchWord.isEmpty());
    barListArray = bars;
    // Bars were found, but none is the name itself: searching "cat" with "cats" as the result
    // gives the rows "创建吧：cat" and "cats". If the name exists, creating isn't offered at all.
    if (!bars.isEmpty() && !barListBusiness->isExist()) {
        barListArray.prepend(make<CreateBarListModel>());
        barListArray.first()->barName = "创建吧：" + searchWord;
    }
    tableView->reloadData();
}

Ref<UITableViewCell> CreateBarNameController::cellForRow(UITableView*, const NSIndexPath& path) {
    const CreateBarListModel& bar = *barListArray[path.row];
    const auto cell = tableView->dequeueReusableCell("CreatBarCellId");
    cell->textLabel()->setFont(UIFont::systemFontOfSize(14));
    cell->textLabel()->setAttributedText(editString(bar.barName));
    cell->detailTextLabel()->setFont(UIFont::systemFontOfSize(14));
    cell->detailTextLabel()->setTextColor(QColor(153, 153, 153));
    cell->detailTextLabel()->setText(bar.barId.isNull() ? "" : QString("%1人参与").arg(bar.memberNum));
    return cell;
}

NSAttributedString CreateBarNameController::editString(const QString& title) const {
    NSAttributedString edited(title);
    // Both sides are folded alike and keep their length, so the place found fits the original
    // title. In "创建吧：cat" the word "cat" is found at 4 and the range is {4, 3}. Only the first
    // match is coloured.
    if (const qsizetype place = withoutCaseAndWidth(title).indexOf(withoutCaseAndWidth(searchWord));
        place >= 0)
        edited.addAttribute(NSForegroundColorAttributeName, QColor(35, 144, 236), {place, searchWord.size()});
    return edited;
}

void CreateBarNameController::didSelectRow(UITableView*, const NSIndexPath& path) {
    const Ref<CreateBarListModel> bar = barListArray[path.row];
    view()->endEditing();
    // The offer has no bar to open, so choosing it starts the creation.
    if (bar->barId.isNull()) return creatBarButtonAction();
    openBarPage({.barId = bar->barId, .name = bar->barName});
}

void CreateBarNameController::createOfferedBar() {
    // Keeps to the button's state, so nothing happens while a search is running, when bars were
    // found or without a word.
    if (!createButton->isHidden() && createButton->isEnabled()) creatBarButtonAction();
}

void CreateBarNameController::creatBarButtonAction() {
    if (!isSignedInOrLogIn()) return;
    const auto person = UserInfo::sharedInstance().personalInfo;
    // The user's record may not have arrived yet; without it the permission below can't be
    // checked.
    if (!person) return;
    if (!person->createBar) {
        ZQHUD::alertWithMessage("亲，要到10级后才可创建吧，快去升级，加油！");
        return;
    }
    const auto next = make<CreateBarBriefController>();
    next->barName = searchWord;
    next->bookID = bookID;
    // The further steps were given what this user has written: they go with him, unless the bar is made.
    const auto isEnd = [](const auto& page) { return qobject_cast<CompleteController*>(page.get()); };
    NotificationCenter::shared().addObserver(
        next.get(), UserDidLogoutNotification, [page = QPointer(this), isEnd](const Notification&) {
            // The page is held weakly because the observer may outlive it. Popping back to it
            // drops the further steps, but once the completion page is on the stack the bar exists
            // and the stack is left alone.
            UINavigationController* stack = page ? page->navigationController() : nullptr;
            if (stack && std::ranges::none_of(stack->viewControllers(), isEnd))
                stack->popToViewController(page, true);
        });
    ZQRoute::route().pushView(next);
}

#include "moc_CreateBarNameController.cpp"
