/*
 * Measures and checks text for the inputs that derive from TextValidation. allowsChange judges an
 * edit before it happens, isValidText the whole text, and validateSignal repeats the latter for
 * the values of the input's text. The warning border is separate: none of the checks touches it.
 */
#include "app/ZQ50UI/Input/TextValidation.h"

#include "app/ZQFramework/Category/NSString/Operation.h"

double TextValidation::textLength(const QString& text) const {
    if (!characterSpecialed) return text.size();
    double length = 0;
    for (const QChar unit : text) {
        // Units from 0x800 up take three bytes in UTF-8 and count 1. Each half of a surrogate pair
        // counts 0.5, so a pair makes 1, and "中a" makes 1.5.
        const bool takesThreeBytes = unit.unicode() >= 0x800 && !unit.isSurrogate();
        length += takesThreeBytes ? 1 : 0.5;
    }
    return length;
}

bool TextValidation::isValidText(const QString& text) const {
    if (!validationVisible || (text.isEmpty() && allowEmpty)) return true;
    if (maxLength != 0 && textLength(text) > maxLength) return false;
    if (exactLength != 0 && textLength(text) != exactLength) return false;
    if (validateBlock && !validateBlock(text)) return false;
    return regularValue.isEmpty() || match(text, regularValue);
}

Signal<bool> TextValidation::validateSignal() {
    return valuesOf(&input, "text").map([this](const QVariant& text) {
        return isValidText(text.toString());
    });
}

bool TextValidation::allowsChange(double keptLength, bool isComposing, const QString& replacement) const {
    // Deletions and composition pass even at the limit. With maxLength 5, typing goes on at a kept
    // length of 4 and stops at 5.
    if (!validationVisible || isComposing || replacement.isEmpty() || maxLength == 0) return true;
    return keptLength < maxLength;
}

void TextValidation::showWarning() {
    isValidte = false;
    UIView* target = warningTarget();
    if (!target) return;
    target->setBorderWidth(1);
    target->setBorderColor(Qt::red);
}

void TextValidation::hideWarning() {
    isValidte = true;
    if (UIView* target = warningTarget()) target->setBorderColor(Qt::transparent);
}
