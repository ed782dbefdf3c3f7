#pragma once

#include <QString>

#include <bitset>

// Which thousandths of a book were really read. As a text: 125 bytes in Base64, the highest bit first.
class ReadCoverage {
public:
    static constexpr qint64 size = 1000;

    void merge(const QString& text);
    void mark(qint64 first, qint64 last); // both included, as far as the book goes
    float share(qint64 first = 0, qint64 last = size - 1) const;
    QString toText() const;

private:
    std::bitset<size> bits;
};
