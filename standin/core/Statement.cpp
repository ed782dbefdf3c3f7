/*
 * Runs one SQLite statement with Qt values going in and coming out. The constructor prepares the
 * text and binds the values; after that the caller alternates `step` with `row` or `column`, which
 * read the row that the last `step` reached. An error while preparing or stepping ends in `fail`,
 * which does not return. The handle is finalized together with the object.
 */
#include "standin/core/Statement.h"

#include "standin/core/Refusal.h"

#include <QJsonArray>
#include <QJsonDocument>

#include <sqlite3.h>

namespace standin {
Statement::Statement(sqlite3* database, const QString& sql, const QVariantList& values)
    : database(database), sql(sql), prepared(nullptr, sqlite3_finalize) {
    sqlite3_stmt* made = nullptr;
    if (sqlite3_prepare_v2(database, sql.toUtf8(), -1, &made, nullptr) != SQLITE_OK) fail();
    prepared.reset(made);
    // SQLite answers the highest place, so a statement that names ?1 twice still takes one value
    // for it. The handle already belongs to `prepared`, so it is finalized when this check fails.
    if (sqlite3_bind_parameter_count(made) != values.size()) fault("the values don't fit " + sql);
    for (int index = 0; index < values.size(); ++index)
        bind(index + 1, values[index]);
}

void Statement::bind(int place, const QVariant& value) {
    switch (value.typeId()) {
    case QMetaType::UnknownType:
    case QMetaType::Nullptr:
        // A place that is never bound counts as NULL in SQLite.
        return;
    case QMetaType::QJsonValue:
        return bind(place, value.toJsonValue().toVariant());
    case QMetaType::QJsonObject:
    case QMetaType::QVariantMap:
        return bind(place, QString(QJsonDocument(value.toJsonObject()).toJson(QJsonDocument::Compact)));
    case QMetaType::QJsonArray:
    case QMetaType::QVariantList:
    case QMetaType::QStringList: {
        const QJsonDocument list(QJsonValue::fromVariant(value).toArray());
        return bind(place, QString(list.toJson(QJsonDocument::Compact)));
    }
    case QMetaType::QString:
        // The UTF-8 bytes are a temporary that dies with this statement, so SQLite has to make its
        // own copy.
        return void(
            sqlite3_bind_text(prepared.get(), place, value.toString().toUtf8(), -1, SQLITE_TRANSIENT));
    case QMetaType::QByteArray: {
        const QByteArray bytes = value.toByteArray();
        return void(sqlite3_bind_blob64(prepared.get(), place, bytes.data(), bytes.size(), SQLITE_TRANSIENT));
    }
    case QMetaType::Float:
    case QMetaType::Double:
        return void(sqlite3_bind_double(prepared.get(), place, value.toDouble()));
    default:
        // Whole numbers and booleans end up here: true is stored as 1.
        return void(sqlite3_bind_int64(prepared.get(), place, value.toLongLong()));
    }
}

bool Statement::step() {
    const int result = sqlite3_step(prepared.get());
    if (result != SQLITE_ROW && result != SQLITE_DONE) fail();
    return result == SQLITE_ROW;
}

QVariant Statement::column(int index) const {
    sqlite3_stmt* const from = prepared.get();
    const int type = sqlite3_column_type(from, index);
    if (type == SQLITE_NULL) return {};
    if (type == SQLITE_INTEGER) return sqlite3_column_int64(from, index);
    if (type == SQLITE_FLOAT) return sqlite3_column_double(from, index);
    const auto* start = static_cast<const char*>(sqlite3_column_blob(from, index));
    // SQLite's pointer holds only until the next step, so the bytes are copied at once.
    const QByteArray bytes(start, sqlite3_column_bytes(from, index));
    return type == SQLITE_TEXT ? QVariant(QString::fromUtf8(bytes)) : QVariant(bytes);
}

Row Statement::row() const {
    // Of two columns with the same name, as a join can give, the later one stays.
    QVariantMap columns;
    for (int index = 0; index < sqlite3_column_count(prepared.get()); ++index)
        columns[sqlite3_column_name(prepared.get(), index)] = column(index);
    return Row(columns);
}

void Statement::fail() const { fault(QString("%1 in: %2").arg(sqlite3_errmsg(database), sql)); }
}
