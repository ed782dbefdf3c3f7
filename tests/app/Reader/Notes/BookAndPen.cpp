/*
 * Plays a reader's hands on an open book: shelving and opening it, pressing, dragging, underlining
 * and writing notes, then reading back what was marked. Gestures start from placeOf, which finds
 * words on the current page, so the book must be open and the words in sight. Results are read in
 * two ways: notes and noteTexts ask the database, underlined asks the drawn page.
 */
#include "tests/app/Reader/Notes/BookAndPen.h"

#include "app/Common/UserInfo.h"
#include "platform/ui/animation/AnimationClock.h"

void BookAndPen::readAgain(const std::string& name) {
    // The stored row for this bookId lends its _id to the record in hand, which in a later life
    // starts without one.
    const auto known =
        ZQDatabaseManager::getUsingDBHelper().searchSingle<ZQEBook>(Where("bookId = ?", shelved->bookId));
    if (known) shelved->_id = known->_id;
    shelve(name, name.ends_with(".txt") ? text() : epub());
    read();
}

void BookAndPen::readAs(qint64 person) {
    if (!UserInfo::isUserLogin()) signInAs(person);
    shelved->userId = UserInfo::sharedInstance().userPubId;
    readAgain();
}

QPointF BookAndPen::placeOf(const QString& words) const {
    const ZQPageView& view = *content().currentPageView();
    // Compares a window as long as the words at each element: two characters tried at element 5
    // read elements 5 to 6. The point returned is the centre of the first element alone, so a drag
    // from "月亮" starts on 月.
    for (int index = page().startElementIndex; index <= page().endElementIndex; ++index)
        if (view.kernel->selectContentOnPage(page(), index, index + int(words.size()) - 1) == words)
            return view.rectsOfElements(index, index).first().center();
    giveUp("The page does not have " + words);
}

void BookAndPen::pressAndDrag(const QPointF& from, const QList<QPointF>& way) {
    Finger finger;
    finger.press(from);
    // The finger rests half a second before it moves, which makes this a long press and drag.
    // dragHandle has no such rest.
    AnimationClock::shared().advance(0.5);
    for (const QPointF& point : way)
        finger.moveTo(point);
    finger.lift();
    settle();
}

void BookAndPen::dragHandle(const Ref<ZQTagView>& handle, const QList<QPointF>& way) {
    Finger finger;
    finger.press(onScreen(handle.get()).center());
    for (const QPointF& point : way)
        finger.moveTo(point);
    finger.lift();
    settle();
}

void BookAndPen::underline(const QString& word) {
    longPress(placeOf(word));
    tap("划线");
    // The colours stay open after underlining, and this tap beside the text puts them away.
    tap(upperLeft);
}

void BookAndPen::writeNote(const QString& word, const QString& text) {
    longPress(placeOf(word));
    tap("笔记");
    type("请输入笔记内容", text);
    tap("保存");
}

ZQBookMarkDatabaseManager::Marks BookAndPen::notes() const {
    return ZQBookMarkDatabaseManager::notesForBook(shelved->bookId, ZQBookMarkDatabaseManager::ByPlace);
}

QStringList BookAndPen::noteTexts() const {
    QStringList texts;
    for (const Ref<ZQBookMark>& note : notes())
        texts << note->text + "|" + note->noteText;
    return texts;
}

QStringList BookAndPen::underlined() const {
    QStringList texts;
    for (const Ref<ZQReadNote>& note : page().notes) {
        // value() gives an empty rectangle for a note without lines instead of reading outside the
        // list. The two points lie 2 inside the outer edges, so that no neighbouring character is
        // taken in.
        const QRectF first = note->rects.value(0), last = note->rects.value(note->rects.size() - 1);
        texts << content().kernel()->selectContentOnPage(page(),
                                                         QPointF(first.left() + 2, first.center().y()),
                                                         QPointF(last.right() - 2, last.center().y()));
    }
    return texts;
}
