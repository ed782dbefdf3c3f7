#pragma once

#include "platform/core/Signal.h"
#include "platform/ui/UIView.h"

// The rules of a validating input. They hold only while validationVisible is set.
class TextValidation {
public:
    virtual ~TextValidation() = default;

    bool validationVisible = false;
    int maxLength = 0;               // 0: no limit; typing stops there
    int exactLength = 0;             // 0: any
    bool allowEmpty = false;         // an empty text passes every rule
    bool characterSpecialed = false; // a Chinese character counts 1 and any other a half
    QString regularValue;            // what the whole text must match
    std::function<bool(const QString&)> validateBlock;

    double textLength(const QString& text) const;
    bool isValidText(const QString& text) const;
    Signal<bool> validateSignal(); // whether the text is valid: now, and after every change

    // A red border, which the screen shows when it sees fit.
    void showWarning();
    void hideWarning();
    bool isValidte = false; // the warning was last hidden
    QPointer<UIView> warningView;

protected:
    explicit TextValidation(UIView& input) : input(input) {}

    virtual UIView* defaultWarningView() { return &input; }
    // The kept length is that of the text without what is replaced.
    bool allowsChange(double keptLength, bool isComposing, const QString& replacement) const;

private:
    UIView* warningTarget() { return warningView ? warningView.data() : defaultWarningView(); }

    UIView& input;
};

// The above for layout files.
#define TEXT_VALIDATION_PROPERTIES                                                                           \
    Q_PROPERTY(bool validationVisible MEMBER validationVisible)                                              \
    Q_PROPERTY(int maxLength MEMBER maxLength)                                                               \
    Q_PROPERTY(int exactLength MEMBER exactLength)                                                           \
    Q_PROPERTY(bool allowEmpty MEMBER allowEmpty)                                                            \
    Q_PROPERTY(bool characterSpecialed MEMBER characterSpecialed)                                            \
    Q_PROPERTY(QString regularValue MEMBER regularValue)
