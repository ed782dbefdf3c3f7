#pragma once

#include <QString>

inline QString withoutAccents(const QString& text) {
    return text.normalized(QString::NormalizationForm_D).removeIf([](QChar letter) {
        return letter.category() == QChar::Mark_NonSpacing;
    });
}

// Whether the text has the part in it, whatever the case and the accents of either.
inline bool containsLoosely(const QString& text, const QString& part) {
    return withoutAccents(text).contains(withoutAccents(part), Qt::CaseInsensitive);
}
