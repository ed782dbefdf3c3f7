#pragma once

#include "platform/ui/UIFont.h"
#include "platform/ui/UIView.h"
#include "platform/ui/text/TextInputTraits.h"

class TextEditor;
class TextLayout;

// The blinking bar where typed text goes.
class Caret : public UIView {
public:
    static constexpr double width = 2;

    Caret();
    void restart(); // full again, as after every movement

    void tintColorDidChange() override;
    void didMoveToWindow() override;
};

// A veil of the tint can't be seen on a dark ground, which has light text.
QColor selectionColor(const QColor& text, const QColor& tint);

// What text fields and text views share: the veil on selected text and the line below text in composition.
void drawSelection(QPainter& painter, const TextLayout& layout, const QPointF& origin,
                   const TextEditor& editor, const QColor& tint);

QVariant answerInputMethod(Qt::InputMethodQuery query, const TextEditor& editor, const UIFont& font,
                           const QRectF& caretOnScreen, TextInputTraits::KeyboardType keyboard, bool secret);
