/*
 * The answering side of the exchange with the application. The constructor maps the shared page
 * and the room behind it, then confines the process; after that receive and answer take turns, one
 * byte each way.
 */
#include "platform/filehosts/Questions.h"

#include "platform/filehosts/Confinement.h"

#include <cstdlib>
#include <cstring>

#include <sys/mman.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

Questions::Questions(const char* socketNumber, const char* memoryNumber)
    : socket(std::atoi(socketNumber)), memory(std::atoi(memoryNumber)) {
    void* const shared =
        mmap(nullptr, HostPage::size + HostPage::room, PROT_READ | PROT_WRITE, MAP_SHARED, memory, 0);
    if (shared == MAP_FAILED) std::exit(1);
    page = static_cast<HostPage*>(shared);
    confine(socket);
}

void Questions::receive() {
    char byte = 0;
    iovec content{&byte, 1};
    alignas(cmsghdr) char room[CMSG_SPACE(sizeof(int))];
    msghdr message{.msg_iov = &content, .msg_iovlen = 1, .msg_control = room, .msg_controllen = sizeof room};
    // 0 means that the other end is closed, -1 a failure; neither leaves a question to answer.
    if (recvmsg(socket, &message, 0) != 1) _exit(0);
    if (const cmsghdr* brought = CMSG_FIRSTHDR(&message); brought && brought->cmsg_type == SCM_RIGHTS)
        std::memcpy(&file, CMSG_DATA(brought), sizeof file);
    const itimerval most{{}, {page->seconds, 0}};
    // This timer counts computing time, not waiting, and its signal ends the process. Setting 0
    // would stop it, so a 0 leaves the former one running.
    if (page->seconds > 0) setitimer(ITIMER_PROF, &most, nullptr);
}

void Questions::answer() const {
    if (::write(socket, "", 1) != 1) _exit(0);
}

int Questions::takeFile() {
    const int taken = file;
    // Handed over once: a later question without a file gives -1.
    file = -1;
    return taken;
}

int Questions::write(const void* bytes, std::size_t size, std::size_t offset) const {
    return int(pwrite(memory, bytes, size, off_t(HostPage::size + offset)));
}

int Questions::read(void* bytes, std::size_t size) const {
    return int(pread(memory, bytes, size, HostPage::size));
}
