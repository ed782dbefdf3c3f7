#include "app/Home/HomeBusiness.h"

#include <QDateTime>

HomeBusiness::BookStatus HomeBusiness::bookStatus(const ZQEBook& book) {
    if (book.type != ZQEBook::Borrowed) return Readable;
    const double end = book.borrowCreateTime + book.borrowDuration;
    return book.borrowExpired || end < QDateTime::currentSecsSinceEpoch() ? LoanExpired : Readable;
}
