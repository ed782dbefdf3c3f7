#pragma once

#include <QString>

// Numbers as text in Unicode patterns: "0.00", "0.##", "#,##0.00". Ties are rounded to even.
namespace NumberFormat {
QString text(double number, const QString& pattern);
}
