/*
 * Carries messages between the two programs over a local socket, each a CBOR array of kind, page
 * and values behind its length, and maps the memory in which a page's frames lie. All that is read
 * goes into one inbox. From the event loop, deliver empties it in order, while waitFor takes a
 * single message out of turn and leaves the others there.
 */
#include "platform/ui/web/WebChannel.h"

#include <QCborArray>
#include <QDataStream>
#include <QPointer>
#include <QSize>
#include <QtEndian>

#include <array>

#include <sys/mman.h>

WebFrames::WebFrames(int memory, int page) {
    // The page's slots begin at endOf(page - 1): 64 MiB for page 1, whose second slot ends at 128
    // MiB.
    void* mapped = mmap(nullptr, 2 * slotSize, PROT_READ | PROT_WRITE, MAP_SHARED, memory, endOf(page - 1));
    start = mapped == MAP_FAILED ? nullptr : static_cast<uchar*>(mapped);
}

WebFrames::~WebFrames() {
    if (!start) return;
    // The memory is shared, so unmapping alone would leave its contents in place.
    madvise(start, 2 * slotSize, MADV_REMOVE);
    munmap(start, 2 * slotSize);
}

uchar* WebFrames::pixels(int slot, const QSize& points) const {
    // At scale 2 a point takes 16 bytes, so a slot holds 2,097,152 points, such as 2,048 by 1,024.
    const bool fits = qint64(points.width()) * points.height() <= slotSize / (4 * scale * scale);
    return start && fits && !points.isEmpty() ? start + (slot & 1) * slotSize : nullptr;
}

WebChannel::WebChannel(int descriptor) {
    socket.setSocketDescriptor(descriptor);
    // Queued, so that the wait inside waitFor doesn't run a receiver; what it leaves in the inbox
    // is delivered by this later call.
    connect(&socket, &QLocalSocket::readyRead, this, &WebChannel::deliver, Qt::QueuedConnection);
    connect(
        &socket, &QLocalSocket::disconnected, this, [this] { closed(); }, Qt::QueuedConnection);
}

void WebChannel::send(const WebMessage& message) {
    if (socket.state() != QLocalSocket::ConnectedState) return;
    const QCborArray all{int(message.kind), message.page, QCborArray::fromVariantList(message.values)};
    QDataStream stream(&socket);
    stream << all.toCborValue().toCbor();
    socket.flush();
}

std::optional<WebMessage> WebChannel::waitFor(const Test& isWanted, const QDeadlineTimer& deadline) {
    do {
        read();
        const auto found = std::find_if(inbox.cbegin(), inbox.cend(), isWanted);
        if (found != inbox.cend()) return inbox.takeAt(found - inbox.cbegin());
    } while (!deadline.hasExpired() && socket.waitForReadyRead(int(deadline.remainingTime())));
    return {};
}

// A large picture comes in hundreds of pieces. It is only read when all are here, or each would have those
// before it read again.
bool WebChannel::hasWholeMessage() {
    std::array<char, sizeof(quint32)> size;
    return socket.peek(size.data(), size.size()) == qint64(size.size()) &&
           socket.bytesAvailable() >= qint64(size.size()) + qFromBigEndian<quint32>(size.data());
}

void WebChannel::read() {
    QDataStream stream(&socket);
    while (hasWholeMessage()) {
        QByteArray bytes;
        stream >> bytes;
        const QCborArray all = QCborValue::fromCbor(bytes).toArray();
        // A number outside the enumeration becomes the nearest kind, Close or Crashed.
        const auto kind = WebMessage::Kind(qBound<qint64>(0, all[0].toInteger(), WebMessage::Crashed));
        inbox.append({kind, int(all[1].toInteger()), all[2].toArray().toVariantList()});
    }
}

void WebChannel::deliver() {
    read();
    // A receiver may delete this channel.
    const QPointer<WebChannel> alive = this;
    while (alive && !inbox.isEmpty())
        received(inbox.takeFirst());
}
