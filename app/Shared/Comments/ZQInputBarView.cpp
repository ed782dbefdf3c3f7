/*
 * Keeps the text field, the strip of pictures and the buttons in step with one CommentDraft. Typed
 * text goes from the field into the draft, and pictures are added to and removed from the draft's
 * comment; when the draft reports a change, showDraft brings the views up to date. The return key
 * checks the text and runs sendCommand, while the other buttons run whatever commands the page has
 * set. setDraft has to come before pictures are picked or read, because imageModels goes through
 * the draft.
 */
#include "app/Shared/Comments/ZQInputBarView.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Shared/Comments/ZQInPutBarPhotoView.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSAttributedString/Sensitive.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "app/ZQFramework/Category/UIImage/Process.h"
#include "app/ZQFramework/Category/UIView/ViewController.h"
#include "platform/core/Classes.h"
#include "platform/core/Tuple.h"
#include "platform/ui/components/Collapsible.h"
#include "platform/ui/input/ByHand.h"
#include "platform/ui/input/TapStop.h"
#include "platform/ui/photos/MultiplePhotoPicker.h"

REGISTER_CLASS(ZQInputBarView)

namespace {
const QString commentIsTooLong = "评论字数不能超过200！";
}

ZQInputBarView::ZQInputBarView() {
    loadView();
    textView->setDelegate(this);
    setWaitsForTap(*textView); // a guest gets the login page
    setCollapsed(answeredLabel.get(), true);
    setBCollect(false);
    layOutOthers();
}

void ZQInputBarView::setDraft(const Ref<CommentDraft>& shown) {
    draft = shown;
    connect(draft.get(), &CommentDraft::changed, this, &ZQInputBarView::showDraft);
    connect(textView.get(), &UITextView::textChanged, this, [this] { draft->setText(textView->text()); });
    showDraft();
}

void ZQInputBarView::showDraft() {
    const bool isSent = draft->isOnItsWay(), isReply = draft->isReply();
    // Text that came from typing is already equal here, so the field isn't written to while the
    // user is in it. Only a change from elsewhere, such as another draft text, is copied in.
    if (textView->text() != draft->text()) textView->setText(draft->text());
    textView->setPlaceholder(isReply ? draft->placeholder() : "我有重要的见解！");
    answeredLabel->setText(isSent ? "正在发送…" : draft->placeholder());
    // The label stands in for the placeholder, which a text hides. It shows only when there is
    // text and the draft is a reply or being sent.
    setCollapsed(answeredLabel.get(), textView->text().isEmpty() || !(isSent || isReply));
    Draft::lock(*textView, isSent);
    Draft::lock(*picButton, isSent);
    // setPhotoArray shows the strip for a changed list that isn't empty, so layOutPictures has to
    // follow to hide it again during a reply.
    showPictures();
    layOutPictures();
}

// The text

// Who has closed the login page comes back to the field, but not to another login page.
bool ZQInputBarView::textViewShouldBeginEditing(UITextView*) {
    return ByHand::isSo() ? isSignedInOrLogIn() : UserInfo::isUserLogin();
}

bool ZQInputBarView::textViewShouldChangeText(UITextView*, NSRange, const QString& replacement) {
    // Only a replacement that is exactly one line break counts as the return key; pasted text with
    // breaks inside it goes in unchanged. Returning false below keeps the break itself out of the
    // text.
    if (replacement != "\n") return true;
    send();
    textView->resignFirstResponder();
    return false;
}

void ZQInputBarView::textViewDidChange(UITextView*) {
    // size() counts UTF-16 units, so an emoji can use up two or more of the 200.
    if (textView->text().size() <= longestComment) return;
    ZQHUD::alertWithMessage(commentIsTooLong, superview());
    textView->setText(cutToWholeCharacters(textView->text(), longestComment));
}

// Refuses a text that is blank after trimming or too long, then hands the command a tuple holding
// the text view rather than the text. The field isn't emptied here, and without a command nothing
// happens.
void ZQInputBarView::send() {
    if (textView->text().trimmed().isEmpty())
        ZQHUD::alertWithMessage("评论内容不能为空", superview());
    else if (textView->text().size() > longestComment)
        ZQHUD::alertWithMessage(commentIsTooLong, superview());
    else if (sendCommand)
        sendCommand->execute(QVariant::fromValue(Tuple::of(textView)));
}

void ZQInputBarView::textViewDidEndEditing(UITextView*) { draft->endEditing(); }

void ZQInputBarView::showSensitiveWord(const QString& words) {
    textView->setText(textView->text()); // without the marks of an earlier refusal
    textView->setAttributedText(sensitiveWarningAttributeString(textView->attributedText(), words));
}

// The buttons

void ZQInputBarView::collectTapped() {
    if (collectCommand) collectCommand->execute();
}

void ZQInputBarView::shareTapped() {
    if (shareCommand) shareCommand->execute(QVariant::fromValue(share));
}

void ZQInputBarView::rewardTapped() {
    if (shangCommand) shangCommand->execute(QVariant::fromValue(shang));
}

// Changes only the stored state and the pictures of the button. It runs no command, so it can show
// a state that was set elsewhere.
void ZQInputBarView::setBCollect(bool collected) {
    isCollected = collected;
    collect->setImage(UIImage::imageNamed(collected ? "xaingqing_like_pink.png" : "xiangqing_like.png"));
    collect->setSelectedImage(
        UIImage::imageNamed(collected ? "xiangqing_like_pink_pressed.png" : "xiangqing_like_pressed.png"));
}

void ZQInputBarView::showAnimation() {
    collect->generateBubbleWithImage(UIImage::imageNamed("faxian_like_pink"));
}

void ZQInputBarView::setBSupportReward(bool supported) {
    supportsReward = supported;
    layOutOthers();
}

void ZQInputBarView::setSupportsSharing(bool supported) {
    supportsSharing = supported;
    layOutOthers();
}

void ZQInputBarView::setShowNone(bool showsNone) { showButtons(showsNone ? 0 : 30, !showsNone); }

// Works on the same two values as setShowNone, so the later call wins. False isn't the same as
// setShowNone(false): it gives the picture button a width of 0 instead of 30.
void ZQInputBarView::setOnlyShowPicBtn(bool onlyPictures) {
    showButtons(onlyPictures ? 50 : 0, !onlyPictures);
}

void ZQInputBarView::showButtons(double roomForPictures, bool others) {
    pictureButtonWidth = roomForPictures;
    showsOthers = others;
    layOutPictures();
    layOutOthers();
}

// Only comments have pictures. Those that wait for one come back after a reply.
void ZQInputBarView::layOutPictures() {
    // The buttons may be chosen before there is a draft, hence the test for null.
    const double width = draft && draft->isReply() ? 0 : pictureButtonWidth;
    picButtonWCons->setConstant(width);
    picButton->setHidden(width == 0);
    // The strip is made only by way of showDraft, so where it exists imageModels has a draft to
    // read.
    if (photoView) photoView->setHidden(width == 0 || imageModels().isEmpty());
    setNeedsLayout();
}

void ZQInputBarView::layOutOthers() {
    setCollapsed(share.get(), !showsOthers || !supportsSharing);
    setCollapsed(collect.get(), !showsOthers);
    shang->setHidden(!showsOthers || !supportsReward);
    // The reward button is hidden rather than collapsed, so its room is taken away by this
    // constraint: 48 with the button, 10 without.
    tralling->setConstant(shang->isHidden() ? 10 : 48);
    setNeedsLayout();
}

// The pictures

void ZQInputBarView::pickPictures() {
    // With 2 pictures of 3 in the draft the picker may return one more.
    const int room = maxSelectedNum - imageModels().size();
    if (room <= 0) return ZQHUD::tipWithMessage(QString("最多只能选择%1张图片").arg(maxSelectedNum));
    textView->resignFirstResponder();
    const auto picker =
        make<MultiplePhotoPicker>(room, this, [this](const auto& images) { addImages(images); });
    if (UIViewController* page = viewController(this)) page->presentViewController(picker, true);
}

void ZQInputBarView::addImages(const QList<UIImage>& images) {
    // An empty answer counts as a failure. Pictures beyond the limit don't: with 2 in the draft
    // and 3 given, the first is added and the others are passed over without a message.
    bool isComplete = !images.isEmpty();
    for (const UIImage& image : images)
        if (imageModels().size() < maxSelectedNum)
            isComplete &= draft->comment->addPicture(fixOrientation(image));
    if (!isComplete) ZQHUD::tipWithMessage("选择图片失败");
}

void ZQInputBarView::showPictures() {
    // The strip is made with the first picture. Once it exists it is also told of an empty list,
    // or it would go on showing the last picture.
    if (!photoView && imageModels().isEmpty()) return;
    if (!photoView) {
        photoView = make<ZQInPutBarPhotoView>();
        connect(photoView.get(), &ZQInPutBarPhotoView::imageDelte, this,
                [this](int index) { draft->comment->removePicture(index); });
        mainQueue(this, [this] { // once a page that opens has its size
            if (superview()) superview()->layoutIfNeeded();
            placeStrip();
        });
    }
    // The strip lies above the bar, so it is put into the bar's superview. If there is none yet, a
    // later showDraft tries again.
    if (superview() && !photoView->superview()) superview()->addSubview(photoView);
    photoView->setPhotoArray(imageModels());
    placeStrip();
}

void ZQInputBarView::layoutSubviews() {
    ZQXibView::layoutSubviews();
    // The strip isn't a subview of the bar and wouldn't follow when the bar changes its size, so
    // each layout places it anew.
    placeStrip();
}

void ZQInputBarView::placeStrip() {
    if (!photoView) return;
    // The positions read below are current only after the contents have been laid out.
    contentView()->layoutIfNeeded();
    const double x = picButton->convertPointToView(picButton->bounds().center(), superview()).x();
    const double y = textView->convertRectToView(textView->bounds(), superview()).top() - 10;
    // At a width of 375, x is at most 329. The strip reaches 36 further, to 365, which leaves 10
    // to the edge.
    photoView->setReferencePoint({std::min(x, width() - 46), y}); // clear of the screen's edge
}

#include "moc_ZQInputBarView.cpp"
