/*
 * Turns what a table cell reports into an event and hands it to a page's method, found by name
 * through Qt's meta-object. The tuple holds the source, the event's number and the sender, in that
 * order; the constructor reads them and adds the index path. command() passes such events to a
 * function, and dispatchTo() calls the page or logs the signatures it looked for.
 */
#include "app/ZQ50UI/Table/CellEvent.h"

#include "platform/core/Log.h"

#include <QMetaMethod>

namespace {
QMetaMethod methodNamed(const QMetaObject& type, const QByteArray& name, int parameterCount) {
    // Inherited methods have the lower indexes, so searching from the end finds a page's own
    // method before one of its base class.
    for (int index = type.methodCount() - 1; index >= 0; index--) {
        const QMetaMethod method = type.method(index);
        if (method.name() == name && method.parameterCount() == parameterCount) return method;
    }
    return {};
}

// Takes the values as a copy, since fitInto() may change them. There may be more values than
// parameters; the surplus is ignored.
void call(Object& page, const QMetaMethod& method, QVariantList values) {
    QGenericArgument arguments[5];
    for (int index = 0; index < method.parameterCount(); index++) {
        const QMetaType type = method.parameterMetaType(index);
        QVariant& value = values[index];
        if (!type.isValid() || !fitInto(type, value)) {
            LogError("%1::%2 does not take %3", page.className(), method.methodSignature(), value);
            return;
        }
        // A parameter that is itself a QVariant needs the variant's address, any other type the
        // address of the data inside.
        arguments[index] = {type.name(), type.id() == QMetaType::QVariant ? &value : value.constData()};
    }
    method.invoke(&page, Qt::DirectConnection, arguments[0], arguments[1], arguments[2], arguments[3],
                  arguments[4]);
}
}

Ref<Command> CellEvent::command(const Context& owner, const std::function<void(const CellEvent&)>& handle) {
    return Command::withBlock(owner,
                              [handle](const QVariant& input) { handle(CellEvent(input.value<Tuple>())); });
}

CellEvent::CellEvent(const Tuple& parameters)
    : parameters(parameters),
      cell(refIn<UITableViewCell>(parameters.first())),
      number(parameters.second().toInt()),
      sender(parameters.third()) {
    // Without a cell, or with one outside a table, the index path keeps its default.
    if (cell && cell->tableView()) indexPath = cell->tableView()->indexPathForCell(cell.get());
}

void CellEvent::dispatchTo(Object& page) const {
    const auto source = refIn<Object>(parameters.first()); // a section's header reports in the same way
    const QString cellClass = source ? source->className() : QString();
    // A source of class OrderCell leads to handleOrderCellEvent. The form with four parameters is
    // preferred; the one with five also receives the whole tuple.
    const QByteArray name = "handle" + cellClass.toLatin1() + "Event";
    QMetaMethod method = methodNamed(*page.metaObject(), name, 4);
    if (!method.isValid()) method = methodNamed(*page.metaObject(), name, 5);
    if (method.isValid())
        return call(page, method,
                    {parameters.first(), QVariant::fromValue(indexPath), number, sender,
                     QVariant::fromValue(parameters)});
    for (const char* more : {"", ", const Tuple& parameters"})
        LogError("%1 not implement method: Q_SLOT void %2(%3* cell, const NSIndexPath& indexPath, int event, "
                 "UIView* sender%4)",
                 page.className(), name, cellClass, more);
}
