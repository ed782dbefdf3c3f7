#pragma once

#include "platform/ui/NSAttributedString.h"

class QInputMethodEvent;
class QKeyEvent;

// A text being edited: what a key, the clipboard or an input method does to it, and what is selected.
// It knows nothing of the screen; text fields and text views show it and answer its questions.
class TextEditor {
public:
    class Host {
    public:
        virtual ~Host() = default;
        virtual bool mayReplace(NSRange range, const QString& replacement) = 0;
        virtual bool mayType(const QString&) { return true; } // with the keyboard that the input asks for
        virtual void edited() = 0;
        virtual void selectionMoved() = 0;
        virtual void returnTyped() = 0;
        virtual void lineBreakTyped() { returnTyped(); } // Shift+Return
        // The position that many lines below, and the ends of the line around a position.
        virtual qsizetype positionBelow(qsizetype position, int lines) const = 0;
        virtual NSRange lineAround(qsizetype position) const = 0;
    };

    explicit TextEditor(Host& host) : host(host) {}

    const NSAttributedString& text() const { return text_; }
    const QString& string() const { return text_.string(); }
    // Replaces all, asking and telling nobody; the caret goes to the end.
    void setText(const NSAttributedString& text);
    // The same characters with other attributes; the selection stays.
    void setStyles(const NSAttributedString& styled) { text_ = styled; }

    NSRange selection() const;
    qsizetype caret() const { return caret_; } // the end of the selection that moves
    void select(NSRange range);
    void selectWordAt(qsizetype position);
    void selectFrom(qsizetype anchor, qsizetype caret);
    NSRange marked() const { return marked_; } // what an input method is composing
    void unmark();                             // keeps it as it stands

    void insert(const QString& string);
    void deleteBackward();
    bool keyPressed(const QKeyEvent& event); // whether the key meant something
    void inputMethodTyped(const QInputMethodEvent& event);

    bool allowsCopying = true;
    bool allowsUndo = true;

private:
    enum Unit { Character, Word, Line, All };
    struct Movement {
        Unit unit;
        bool forward;
    };
    struct Moment {
        NSAttributedString text;
        qsizetype caret;
    };

    bool move(const QKeyEvent& event);
    bool useClipboard(const QKeyEvent& event);
    bool erase(const QKeyEvent& event);
    bool undoOrRedo(const QKeyEvent& event);
    bool type(const QKeyEvent& event);

    qsizetype target(Movement movement) const;
    void moveTo(qsizetype position, bool selecting);
    bool replace(NSRange range, const QString& string, bool typing = false);
    void put(NSRange range, const QString& string);
    void remember(bool typing);
    void restore(QList<Moment>& from, QList<Moment>& to);

    Host& host;
    NSAttributedString text_{QString("")};
    qsizetype anchor = 0;
    qsizetype caret_ = 0;
    NSRange marked_{NSRange::NotFound, 0};
    QList<Moment> undone, done;
    bool inTyping = false; // letters typed in a row are undone together
};
