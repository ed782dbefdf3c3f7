/*
 * Edits one text with a caret, a selection, an undo history and an input method's composition. The
 * selection lies between anchor and caret_; extending it moves caret_ alone. Changes by keys,
 * clipboard and input methods ask host.mayReplace, remember the old state, put the new text and
 * then tell host.edited; undo and redo do not ask. Composed text stands in the text itself, and
 * marked_ says where. The host also answers what depends on layout, such as where a line ends or
 * what lies below the caret.
 */
#include "platform/ui/text/TextEditor.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QTextBoundaryFinder>

namespace {
constexpr qsizetype undoDepth = 100;

qsizetype nextBoundary(const QString& text, qsizetype position, QTextBoundaryFinder::BoundaryType type) {
    QTextBoundaryFinder finder(type, text);
    finder.setPosition(position);
    const qsizetype next = finder.toNextBoundary();
    return next < 0 ? text.size() : next;
}

qsizetype previousBoundary(const QString& text, qsizetype position, QTextBoundaryFinder::BoundaryType type) {
    QTextBoundaryFinder finder(type, text);
    finder.setPosition(position);
    const qsizetype previous = finder.toPreviousBoundary();
    return previous < 0 ? 0 : previous;
}
}

// Neither asks nor tells the host.
void TextEditor::setText(const NSAttributedString& text) {
    text_ = text;
    marked_ = {NSRange::NotFound, 0};
    anchor = caret_ = text.length();
    inTyping = false;
}

// --- selection

NSRange TextEditor::selection() const { return {qMin(anchor, caret_), qAbs(caret_ - anchor)}; }

void TextEditor::select(NSRange range) { selectFrom(range.location, range.end()); }

void TextEditor::selectFrom(qsizetype from, qsizetype to) {
    // from may lie behind to: 7 and 3 select 3 to 7 with the caret at 3. Both are held inside the
    // text. Moving this way ends a run of typing, so the next typed character starts a new undo
    // step.
    anchor = qBound<qsizetype>(0, from, text_.length());
    caret_ = qBound<qsizetype>(0, to, text_.length());
    inTyping = false;
    host.selectionMoved();
}

void TextEditor::selectWordAt(qsizetype position) {
    const QString& all = string();
    QTextBoundaryFinder finder(QTextBoundaryFinder::Word, all);
    finder.setPosition(position);
    // In "ab cd", 3 starts a word and selects 3 to 5; 4 goes back to 3 first. So does 5, the end,
    // where no word starts.
    const qsizetype start = finder.isAtBoundary() && position < all.size()
                                ? position
                                : previousBoundary(all, position, QTextBoundaryFinder::Word);
    selectFrom(start, nextBoundary(all, start, QTextBoundaryFinder::Word));
}

void TextEditor::moveTo(qsizetype position, bool selecting) {
    selectFrom(selecting ? anchor : position, position);
}

qsizetype TextEditor::target(Movement movement) const {
    const QString& all = string();
    const auto boundary = movement.unit == Word ? QTextBoundaryFinder::Word : QTextBoundaryFinder::Grapheme;
    switch (movement.unit) {
    case All:
        return movement.forward ? all.size() : 0;
    case Line:
        return movement.forward ? host.lineAround(caret_).end() : host.lineAround(caret_).location;
    default:
        break;
    }
    if (!movement.forward) {
        // Spaces are crossed before the word: from 6 in "ab cd " to 5, then to 3. Forward they are
        // crossed after it, from 0 over 2 to 3.
        qsizetype position = caret_;
        while (movement.unit == Word && position > 0 && all[position - 1].isSpace())
            position--;
        return previousBoundary(all, position, boundary);
    }
    qsizetype position = nextBoundary(all, caret_, boundary);
    while (movement.unit == Word && position < all.size() && all[position].isSpace())
        position++;
    return position;
}

// --- changes

bool TextEditor::replace(NSRange range, const QString& string, bool typing) {
    if (!host.mayReplace(range, string)) return false;
    // Must come before put, while text_ still holds the old text.
    remember(typing);
    put(range, string);
    host.edited();
    return true;
}

void TextEditor::put(NSRange range, const QString& string) {
    text_.replaceCharacters(range, string);
    // Sets the caret without selectFrom, which would end the run of typing.
    anchor = caret_ = range.location + string.size();
}

void TextEditor::insert(const QString& string) {
    // Takes away the mark, not the composed text.
    unmark();
    replace(selection(), string);
}

void TextEditor::deleteBackward() {
    unmark();
    NSRange range = selection();
    if (range.length == 0) {
        // Goes back one grapheme, so a letter and its combining accent go together. At the start
        // of the text the range stays empty and no undo step is made.
        const qsizetype start = target({Character, false});
        range = {start, caret_ - start};
    }
    if (range.length > 0) replace(range, "");
}

void TextEditor::remember(bool typing) {
    // A run of typing shares one step: "abc" typed in a row is undone at once. undone is already
    // empty then, as the run's first character cleared it.
    if (!allowsUndo || (typing && inTyping)) return;
    done.append({text_, caret_});
    if (done.size() > undoDepth) done.removeFirst();
    undone.clear();
    inTyping = typing;
}

void TextEditor::restore(QList<Moment>& from, QList<Moment>& to) {
    if (from.isEmpty()) return;
    // Undo and redo are this one step with the lists swapped: the present state goes where the
    // other will find it. The mark is dropped because its range belongs to the text that is
    // replaced.
    const Moment moment = from.takeLast();
    to.append({text_, caret_});
    text_ = moment.text;
    anchor = caret_ = moment.caret;
    marked_ = {NSRange::NotFound, 0};
    inTyping = false;
    host.edited();
}

// --- keys

bool TextEditor::keyPressed(const QKeyEvent& event) {
    // The first that knows the key ends the search; false leaves the key to others.
    return move(event) || useClipboard(event) || erase(event) || undoOrRedo(event) || type(event);
}

bool TextEditor::move(const QKeyEvent& event) {
    struct Key {
        QKeySequence::StandardKey move, select;
        Movement movement;
    };
    static const Key keys[] = {
        {QKeySequence::MoveToNextChar, QKeySequence::SelectNextChar, {Character, true}},
        {QKeySequence::MoveToPreviousChar, QKeySequence::SelectPreviousChar, {Character, false}},
        {QKeySequence::MoveToNextWord, QKeySequence::SelectNextWord, {Word, true}},
        {QKeySequence::MoveToPreviousWord, QKeySequence::SelectPreviousWord, {Word, false}},
        {QKeySequence::MoveToEndOfLine, QKeySequence::SelectEndOfLine, {Line, true}},
        {QKeySequence::MoveToStartOfLine, QKeySequence::SelectStartOfLine, {Line, false}},
        {QKeySequence::MoveToEndOfDocument, QKeySequence::SelectEndOfDocument, {All, true}},
        {QKeySequence::MoveToStartOfDocument, QKeySequence::SelectStartOfDocument, {All, false}},
    };
    for (const Key& key : keys) {
        const bool selecting = event.matches(key.select);
        if (!selecting && !event.matches(key.move)) continue;
        const NSRange chosen = selection();
        // With 2 to 5 selected, a plain step right goes to 5 and one left to 2, not a character
        // further.
        if (!selecting && key.movement.unit == Character && chosen.length > 0)
            moveTo(key.movement.forward ? chosen.end() : chosen.location, false);
        else
            moveTo(target(key.movement), selecting);
        return true;
    }
    if (event.matches(QKeySequence::SelectAll)) {
        select({0, text_.length()});
        return true;
    }
    if (event.key() != Qt::Key_Up && event.key() != Qt::Key_Down) return false;
    moveTo(host.positionBelow(caret_, event.key() == Qt::Key_Down ? 1 : -1),
           event.modifiers() & Qt::ShiftModifier);
    return true;
}

bool TextEditor::useClipboard(const QKeyEvent& event) {
    const bool cut = event.matches(QKeySequence::Cut);
    if (cut || event.matches(QKeySequence::Copy)) {
        if (!allowsCopying || selection().length == 0) return true;
        QGuiApplication::clipboard()->setText(string().mid(selection().location, selection().length));
        if (cut) replace(selection(), "");
        return true;
    }
    if (!event.matches(QKeySequence::Paste)) return false;
    const QString pasted = QGuiApplication::clipboard()->text();
    // A clipboard without text leaves the selection as it is.
    if (!pasted.isEmpty()) insert(pasted);
    return true;
}

bool TextEditor::erase(const QKeyEvent& event) {
    struct Key {
        bool pressed;
        Movement movement;
    };
    // The word shortcuts come first, as their key may be Backspace or Delete as well.
    const Key keys[] = {
        {event.matches(QKeySequence::DeleteStartOfWord), {Word, false}},
        {event.matches(QKeySequence::DeleteEndOfWord), {Word, true}},
        {event.key() == Qt::Key_Backspace, {Character, false}},
        {event.key() == Qt::Key_Delete, {Character, true}},
    };
    for (const Key& key : keys) {
        if (!key.pressed) continue;
        unmark();
        NSRange range = selection();
        if (range.length == 0) {
            const qsizetype end = target(key.movement);
            // With the caret at 5, a word start at 2 gives 2 to 5, and a target of 8 gives 5 to 8.
            range = {qMin(caret_, end), qAbs(caret_ - end)};
        }
        if (range.length > 0) replace(range, "");
        return true;
    }
    return false;
}

bool TextEditor::undoOrRedo(const QKeyEvent& event) {
    if (event.matches(QKeySequence::Undo)) {
        restore(done, undone);
        return true;
    }
    if (!event.matches(QKeySequence::Redo)) return false;
    restore(undone, done);
    return true;
}

bool TextEditor::type(const QKeyEvent& event) {
    if (event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter) {
        unmark();
        // No line break is inserted here; what happens is up to the host.
        event.modifiers().testFlag(Qt::ShiftModifier) ? host.lineBreakTyped() : host.returnTyped();
        return true;
    }
    const QString typed = event.text();
    const bool command = event.modifiers() & (Qt::ControlModifier | Qt::MetaModifier);
    // Shortcuts and control characters, such as Escape or Tab, are left to others.
    if (command || typed.isEmpty() || !typed[0].isPrint()) return false;
    unmark();
    // A refused character still counts as handled.
    if (host.mayType(typed)) replace(selection(), typed, true);
    return true;
}

// --- input methods

void TextEditor::unmark() { marked_ = {NSRange::NotFound, 0}; }

void TextEditor::inputMethodTyped(const QInputMethodEvent& event) {
    const NSRange place = marked_ ? marked_ : selection();
    NSRange target = place;
    // replacementStart counts from the start of place. With the caret at 5, a start of -2 and a
    // length of 2 give 3 to 5; two units already composed at 5 are taken in too, which gives 3 to
    // 7.
    if (event.replacementLength() > 0)
        target = {qBound<qsizetype>(0, place.location + event.replacementStart(), text_.length()),
                  event.replacementLength() + place.length};
    target.length = qMin(target.length, text_.length() - target.location);

    const QString& committed = event.commitString();
    const QString& composed = event.preeditString();
    // Either text was committed, or the composition ended without any; then replacing it by the
    // empty string removes it.
    if (!committed.isEmpty() || (marked_ && composed.isEmpty())) {
        unmark();
        if (!replace(target, committed)) return;
        // What is composed next goes behind the committed text.
        target = {caret_, 0};
    }
    if (composed.isEmpty() || !host.mayReplace(target, composed)) return;
    // Counts as typing, so the successive states of a composition share one undo step.
    remember(true);
    put(target, composed);
    marked_ = {target.location, composed.size()};
    for (const auto& attribute : event.attributes()) {
        // put left the caret behind the composed text; the event may place it inside, counted from
        // the start of the composition.
        if (attribute.type == QInputMethodEvent::Cursor)
            anchor = caret_ = target.location + qBound(0, attribute.start, int(composed.size()));
    }
    host.edited();
}
