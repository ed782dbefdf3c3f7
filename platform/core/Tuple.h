/*
 * Packs values of mixed types into a list of QVariants, which are read back by position.
 */
#pragma once

#include <QVariantList>

// A few values handed over together. Slots may be empty; a slot past the end reads as nothing.
class Tuple {
public:
    Tuple() = default;
    template <typename... Values>
    static Tuple of(const Values&... values) {
        Tuple tuple;
        (tuple.values.append(slot(values)), ...);
        return tuple;
    }

    qsizetype size() const { return values.size(); }
    QVariant operator[](qsizetype index) const { return values.value(index); }
    QVariant first() const { return values.value(0); }
    QVariant second() const { return values.value(1); }
    QVariant third() const { return values.value(2); }
    QVariant fourth() const { return values.value(3); }
    // QList::last() needs a list that isn't empty, whereas value() checks the index itself.
    QVariant last() const { return values.isEmpty() ? QVariant() : values.last(); }

    friend bool operator==(const Tuple&, const Tuple&) = default;

private:
    static QVariant slot(const QVariant& value) { return value; }
    static QVariant slot(std::nullptr_t) { return {}; }
    // Text literals come here and not to the template, so they are stored as QString; of("a",
    // nullptr) has size 2, its second slot empty.
    static QVariant slot(const char* text) { return QString::fromUtf8(text); }
    template <typename T>
    static QVariant slot(const T& value) {
        return QVariant::fromValue(value);
    }

    QVariantList values;
};
