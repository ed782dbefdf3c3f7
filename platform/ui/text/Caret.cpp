/*
 * Blinks the caret, paints selection and composition, and tells input methods what stands around
 * the caret. The caret itself takes no touches and starts out hidden. The free functions keep no
 * state: they read the selection and the marked range, which is the text in composition, from the
 * TextEditor they are given.
 */
#include "platform/ui/text/Caret.h"

#include "platform/ui/text/TextEditor.h"
#include "platform/ui/text/TextLayout.h"

#include <QPainter>

namespace {
const QByteArray blinking = "opacity";
}

Caret::Caret() {
    setUserInteractionEnabled(false);
    setHidden(true);
    layer()->setCornerRadius(width / 2);
}

void Caret::tintColorDidChange() { setBackgroundColor(tintColor()); }

void Caret::didMoveToWindow() {
    setBackgroundColor(tintColor());
    restart();
}

// Taking the old animation away first lets the blinking begin anew at full. A hidden caret gets
// none, so this must be called after showing it.
void Caret::restart() {
    layer()->removeAnimation(blinking);
    if (isHidden() || !window()) return;
    // Within the second: full until 0.5, gone from 0.6 to 0.9, full again at 1.
    auto blink = make<CAKeyframeAnimation>(blinking, QVariantList{1.0, 1.0, 0.0, 0.0, 1.0});
    blink->keyTimes = {0, 0.5, 0.6, 0.9, 1};
    blink->duration = 1;
    blink->repeatCount = CAAnimation::endless;
    layer()->addAnimation(blink, blinking);
}

QColor selectionColor(const QColor& text, const QColor& tint) {
    constexpr double light = 0.6;
    return text.lightnessF() > light ? text : tint;
}

void drawSelection(QPainter& painter, const TextLayout& layout, const QPointF& origin,
                   const TextEditor& editor, const QColor& tint) {
    QColor veil = tint;
    veil.setAlphaF(0.2);
    for (const QRectF& rect : layout.rectsForRange(editor.selection()))
        painter.fillRect(rect.translated(origin), veil);
    if (!editor.marked()) return;
    for (const QRectF& rect : layout.rectsForRange(editor.marked())) {
        const QRectF line(rect.x(), rect.bottom() - 1, rect.width(), 1);
        painter.fillRect(line.translated(origin), tint);
    }
}

QVariant answerInputMethod(Qt::InputMethodQuery query, const TextEditor& editor, const UIFont& font,
                           const QRectF& caretOnScreen, TextInputTraits::KeyboardType keyboard, bool secret) {
    // An input method does not see what it is composing itself.
    QString around = editor.string();
    // With "ab" in the text and "ni" composed after it, the surrounding text is "ab" and the
    // position 2.
    const NSRange marked = editor.marked();
    if (marked) around.remove(marked.location, marked.length);
    const NSRange selection = editor.selection();
    const qsizetype caret = marked ? marked.location : editor.caret();
    switch (query) {
    case Qt::ImEnabled:
        return true;
    case Qt::ImCursorRectangle:
    case Qt::ImAnchorRectangle:
        return caretOnScreen;
    case Qt::ImFont:
        return font.qFont();
    case Qt::ImCursorPosition:
        return int(caret);
    case Qt::ImAnchorPosition:
        // The end away from the caret: for a selection from 3 to 7 it is 3 with the caret at 7,
        // and 7 with the caret at 3.
        return int(marked ? caret : caret == selection.location ? selection.end() : selection.location);
    case Qt::ImSurroundingText:
        return secret ? QString() : around;
    case Qt::ImCurrentSelection:
        return secret || marked ? QString() : around.mid(selection.location, selection.length);
    case Qt::ImHints:
        return int(TextInputTraits::hints(keyboard, secret));
    default:
        return {};
    }
}
