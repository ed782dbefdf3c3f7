/*
 * Runs the page on which a vote is written: it turns the events of the form's cells into changes
 * of the business and of the table. The business holds the data and the proxy holds the rows, so a
 * change to the options has to reach both. Choices are then handed to the draft through
 * keepChoice(). Publishing checks the form, asks for a login if needed, sends the vote as part of
 * the draft and closes the page after announcing the new post.
 */
#include "app/BookBar/Vote/Create/CreateVotePostController.h"

#include "app/BookBar/Vote/Create/CreateVoteSettingCells.h"
#include "app/BookBar/Vote/Create/CreateVoteTextCells.h"
#include "app/Common/SignInFirst.h"
#include "app/Services/Posting/Composing.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50UI/Input/TextPicker.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "platform/core/Classes.h"
#include "platform/ui/photos/MultiplePhotoPicker.h"

REGISTER_CLASS(CreateVotePostController)

namespace {
constexpr int firstOptionRow = CreateVoteBusiness::firstOptionRow;
const QString daysLimit = "天数限制为1~99天";
}

Schemes CreateVotePostController::schemes() const {
    return {{"barID", {Scheme::Optional, "NSString"}},
            {"published", {Scheme::Optional, "id"}},
            {"objectID", {Scheme::Optional, "NSString"}}};
}

void CreateVotePostController::buildData() {
    business = voteBusiness;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 50;
    proxy->showsWholeLists = true;
    // The bar isn't part of a draft, so taking one later leaves this as it is.
    voteBusiness->votePostModel->barId = barID;
    draft->forgetWhenClosed();
    // keepForm() gets one function that reads the form and one that fills it. What it returns is
    // called below after choices that change the form.
    keepChoice = keepForm(
        *this, draft, [this] { return voteBusiness->draft(); },
        [this](const QVariantMap& kept) { voteBusiness->takeDraft(kept); });
    showLoadingWhile(this, draft->sending());
}

// Only the first time: not when a picture has been picked.
void CreateVotePostController::viewDidAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewDidAppear(animated);
    if (std::exchange(hasAppeared, true)) return;
    // The title is row 0 by the order in which the business builds the rows. The cast gives null
    // if that cell isn't there, and the focus is then left alone.
    const auto* title = qobject_cast<CreateVotePostTitleCell*>(tableView->cellForRow({0, 0}));
    if (title) title->textField->becomeFirstResponder();
}

// Sorts the events by the class of their cell. Whatever gets past the branches is taken as the
// wish to delete an option, so a new cell that sends numbers from 0 up needs a branch before the
// last line.
void CreateVotePostController::handleTableCellEvent(const CellEvent& event) {
    UITableViewCell* cell = event.cell.get();
    if (event.number < 0 || !event.indexPath) return;
    if (qobject_cast<CreateVoteTypeSelectCell*>(cell)) return showOptions();
    if (qobject_cast<CreateVoteAddOptionCell*>(cell)) return addOption();
    if (qobject_cast<CreateVoteValidateDaysCell*>(cell)) return showValidateDaySheet();
    if (qobject_cast<CreateVoteIsMutipleSelectionCell*>(cell) ||
        qobject_cast<CreateVoteIsAnonymousCell*>(cell))
        return keepChoice();
    if (qobject_cast<CreateVoteImageOptionCell*>(cell) && event.number == CreateVoteImageOptionCell::Picture)
        return showAddPhotoSheet(event.indexPath.row - firstOptionRow);
    showDeleteSheet(event.indexPath);
}

void CreateVotePostController::showOptions() {
    view()->endEditing();
    // The rows to replace are counted in the table, because the list to be shown may have another
    // length. If two picture options are in the table and four word options are to come, the two
    // rows from row 3 on make way for four.
    const auto shown = std::ranges::count_if(
        proxy->cellViewModels, [](const auto& row) { return bool(refIn<BaseVoteOptionModel>(row->model)); });
    proxy->replaceViewModelsInRange({firstOptionRow, shown}, voteBusiness->optionRows());
    keepChoice();
}

void CreateVotePostController::addOption() {
    // The number in the message has to agree with mostOptions.
    if (!voteBusiness->addOption()) {
        ZQHUD::alertWithMessage("最多支持10个选项");
        return;
    }
    const CellViewModels options = voteBusiness->optionRows();
    // The new option is the last one: with three options it goes to row 3 + 3 - 1 = 5, right
    // before the row that adds options.
    proxy->insertViewModel(options.last(), {0, firstOptionRow + int(options.size()) - 1});
}

void CreateVotePostController::showDeleteSheet(const NSIndexPath& path) {
    view()->endEditing();
    // The path is kept from the moment the sheet opens, so the rows must not move until it is
    // answered. Option and row are removed together, which keeps row minus firstOptionRow the
    // index of the option: row 4 is option 1.
    const auto remove = [this, path] {
        voteBusiness->removeOption(path.row - firstOptionRow);
        proxy->deleteViewModelAtIndexPath(path);
        keepChoice();
    };
    askOnSheet(this, "确定要删除此条选项？", {{"确定", remove}, {"取消"}});
}

void CreateVotePostController::showAddPhotoSheet(qsizetype option) {
    // An option that has a picture keeps it; the picker is for those without one.
    if (voteBusiness->imageOptionsList[option]->hasPicture()) return;
    view()->endEditing();
    const auto take = [this, option](const QList<UIImage>& images) {
        // No image picked and an image that can't be written lead to the same message.
        if (images.isEmpty() || !voteBusiness->setPicture(images.first(), option))
            ZQHUD::alertWithMessage("选择图片失败~~~", view());
        keepChoice();
    };
    presentViewController(make<MultiplePhotoPicker>(1, this, take), true);
}

void CreateVotePostController::showValidateDaySheet() {
    view()->endEditing();
    // Sets nothing yet: take(7) makes the action that runs when its entry on the sheet is tapped.
    const auto take = [this](int days) {
        return [=, this] {
            voteBusiness->votePostModel->setValidateDays(days);
            keepChoice();
        };
    };
    askOnSheet(this, {}, {{"7天", take(7)}, {"30天", take(30)}, {"自定义", [this] { askForDays(); }}});
}

void CreateVotePostController::askForDays() {
    const Ref<VotePostModel> vote = voteBusiness->votePostModel;
    const QVariantMap settings{{"title", "输入自定义天数"},
                               {"tip", "(1-99)天"},
                               {"text", QString::number(vote->validateDays())},
                               {"cancel", "取消"},
                               {"confirm", "确认"},
                               {"minimum", 1},
                               {"maximum", 2},
                               {"prompt_minimum", daysLimit},
                               {"promp_maximum", daysLimit},
                               {"returnConfirms", true}};
    TextPicker::presentWithType(TextPicker::Name, settings)
        .subscribe(this, [this, vote](const QString& text) {
            bool isNumber = false;
            const int days = text.toInt(&isNumber);
            // A text that is no number gives 0, so one check catches both cases and isNumber picks
            // the message: "0" and "100" get the limit, "abc" is asked for a number.
            if (days < 1 || days > 99)
                return void(ZQHUD::alertWithMessage(isNumber ? daysLimit : "请输入数字"));
            vote->setValidateDays(days);
            keepChoice();
        });
}

// The form is checked before the login, so that nobody has to sign in for a vote that can't be
// published yet.
void CreateVotePostController::publishVotePost() {
    if (const QString objection = voteBusiness->objection(); !objection.isEmpty()) {
        ZQHUD::alertWithMessage(objection);
        return;
    }
    if (!isSignedInOrLogIn()) return;
    view()->endEditing();
    const auto publishing = sendFrom(this, draft, [this] {
        // The id is taken from the words at the time of sending. The bar is appended so that the
        // same words in two bars don't share an id.
        return voteBusiness->publishVotePost(draft->requestId(voteBusiness->words()) + '-' + barID);
    });
    publishing.then(this, [this](const Ref<CreateVotePostRequest>& answer) { didPublish(*answer); });
}

// The post is announced and published is completed while the page still exists; leaving comes
// last. The false stands where the back button passes hasContent(), for the form still holds the
// text that has just been published.
void CreateVotePostController::didPublish(const CreateVotePostRequest& answer) {
    announcePublishedPost(PublishVotePostSuccessNotification, barID, answer.mediaDigestId, objectID);
    tellSoon(QString("积分+%1，经验+%2").arg(answer.integral, answer.experience));
    published.complete();
    leaveComposingPage(*this, false);
}

void CreateVotePostController::leftBackBarButtonAction() {
    leaveComposingPage(*this, voteBusiness->hasContent());
}

#include "moc_CreateVotePostController.cpp"
