/*
 * Runs the bar in which the user writes, and which stands on the keyboard, on the panel of faces
 * or at the bottom of the page. Keyboard notifications and the faces button move it through the
 * constant of barBottom, where a negative value lifts it, and moved() tells the page to follow.
 * The editor grows with its text between two limits. Text and faces leave through the same signal,
 * wrote, after a check that the user is signed in.
 */
#include "app/IM/Chat/ChatInputBar.h"

#include "app/Common/SignInFirst.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"

REGISTER_CLASS(ChatInputBar)

namespace {
constexpr double lowestEditor = 30, highestEditor = 85;
}

void ChatInputBar::awakeFromNib() {
    UIView::awakeFromNib();
    editor->setDelegate(this);
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, UIKeyboardWillShowNotification, [this](const Notification& note) {
        // The notification goes to every observer, so a bar that is in no window leaves it alone.
        if (window()) standOnKeyboard(note.userInfo[UIKeyboardFrameEndUserInfoKey].toRectF().height());
    });
    // The keyboard that has given way to the faces may say so only after they are there.
    center.addObserver(this, UIKeyboardWillHideNotification, [this](const Notification&) {
        if (!facesPanel) lower();
    });
}

void ChatInputBar::setOffersGifts(bool offers) {
    giftButton->setHidden(!offers);
    editorLeft->setConstant(offers ? 52 : 10);
}

void ChatInputBar::standOnKeyboard(double height) {
    closeFaces();
    barBottom->setConstant(-height);
    // lower() shrinks the editor but leaves its text, so the height has to be fitted again when
    // writing goes on.
    textViewDidChange(editor.get());
    superview()->layoutIfNeeded();
    emit moved();
}

void ChatInputBar::lower() {
    closeFaces();
    // Already down and small, so the page isn't laid out or told again.
    if (barBottom->constant() == 0 && editorHeight->constant() == lowestEditor) return;
    barBottom->setConstant(0);
    editorHeight->setConstant(lowestEditor);
    superview()->layoutIfNeeded();
    emit moved();
}

void ChatInputBar::close() {
    editor->resignFirstResponder();
    lower();
}

void ChatInputBar::showFaces() {
    // Sends the keyboard away and removes an earlier panel first, so there are never two panels,
    // and the bar starts from the bottom.
    close();
    UIView* page = superview();
    constexpr double height = ZQChatIconView::panelHeight;
    facesPanel = make<ZQChatIconView>(QRectF(0, page->height() - height, page->width(), height));
    facesPanel->delegate = this;
    page->addSubview(facesPanel);
    setOffersFaces(false);
    // One point less than the panel's height, so the bar overlaps its edge.
    barBottom->setConstant(1 - height);
    animate(0.1, [page] { page->layoutIfNeeded(); });
    emit moved();
}

void ChatInputBar::setOffersFaces(bool offers) {
    facesButton->setHidden(!offers);
    editorRight->setConstant(offers ? -52 : -10);
}

void ChatInputBar::closeFaces() {
    // The field is emptied before the view is removed, and a call without a panel just brings the
    // button back.
    if (const auto panel = std::exchange(facesPanel, nullptr)) panel->removeFromSuperview();
    setOffersFaces(true);
}

bool ChatInputBar::textViewShouldChangeText(UITextView*, NSRange, const QString& replacement) {
    // The return key sends, and the refusal keeps its line break out of the editor. Pasted text
    // with breaks among other characters goes in as usual.
    if (replacement != "\n") return true;
    sendText();
    return false;
}

void ChatInputBar::sendText() {
    const QString text = editor->text();
    if (text.trimmed().isEmpty()) return void(ZQHUD::alertWithMessage("不可以发送空消息哦~"));
    // Leaves before the editor is emptied, so the text is still there after signing in.
    if (!isSignedInOrLogIn()) return; // the login has run out meanwhile
    editor->setText({});
    editorHeight->setConstant(lowestEditor);
    superview()->layoutIfNeeded();
    // Comes last, when the editor is empty and low again. The text goes out as written; trimming
    // served only the check for blanks.
    emit wrote(text);
}

void ChatInputBar::sendIconContent(const QString& code) {
    if (!code.isEmpty() && isSignedInOrLogIn()) emit wrote(code);
}

void ChatInputBar::textViewDidChange(UITextView*) {
    const double fitting = std::ceil(editor->sizeThatFits(editor->size()).height());
    // A fitting height of 20 becomes 30, 50 stays, and 120 becomes 85, beyond which the text
    // scrolls.
    const double height = std::clamp(fitting, lowestEditor, highestEditor);
    if (height == editorHeight->constant()) return;
    editorHeight->setConstant(height);
    superview()->layoutIfNeeded();
    emit moved();
}

void ChatInputBar::textViewDidChangeSelection(UITextView*) {
    const NSRange selection = editor->selectedRange();
    const QRectF caret = editor->caretRectForPosition(selection.location + selection.length);
    // Scrolls just far enough to show the caret with 4 to spare: a caret that ends at 100 in an
    // editor 85 high needs an offset of 19. It never scrolls back up.
    const double needed = caret.bottom() + 4 - editor->height();
    if (editor->contentOffset().y() < needed) editor->setContentOffset({0, needed});
}

#include "moc_ChatInputBar.cpp"
