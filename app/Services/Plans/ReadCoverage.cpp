/*
 * Keeps one bit for each thousandth of a book and converts the bits to and from Base64. Marking
 * and merging only ever add bits.
 */
#include "app/Services/Plans/ReadCoverage.h"

#include "app/Services/Plans/PlanProgress.h"

void ReadCoverage::merge(const QString& text) {
    if (text == ZQTrainingReadProgress::noCoverage) return;
    const QByteArray bytes = QByteArray::fromBase64(text.toLatin1());
    // Thousandth 10 is in byte 1 under the mask 0x20. Short input sets fewer bits, and longer
    // input is cut off.
    for (qint64 k = 0; k < std::min<qint64>(size, bytes.size() * 8); ++k)
        if (bytes[k / 8] & (0x80 >> k % 8)) bits.set(size_t(k));
}

void ReadCoverage::mark(qint64 first, qint64 last) {
    for (qint64 k = std::max<qint64>(first, 0); k <= std::min(last, size - 1); ++k)
        bits.set(size_t(k));
}

float ReadCoverage::share(qint64 first, qint64 last) const {
    // A range of 990 to 1005 is measured as 990 to 999, so divided by 10.
    last = std::min(last, size - 1);
    if (first < 0 || last < first) return 0;
    int count = 0;
    for (qint64 k = first; k <= last; ++k)
        count += bits[size_t(k)];
    return float(count) / float(last - first + 1);
}

QString ReadCoverage::toText() const {
    QByteArray bytes(size / 8, '\0');
    for (qint64 k = 0; k < size; ++k)
        if (bits[size_t(k)]) bytes[k / 8] = char(bytes[k / 8] | (0x80 >> k % 8));
    return QString::fromLatin1(bytes.toBase64());
}
