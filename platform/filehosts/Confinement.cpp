/*
 * Shuts the calling process in with what it already holds open. confine starts a thread that waits
 * for the socket's other end to go, then caps the address space, and last installs a seccomp
 * filter that covers that thread too. A filter can't be taken off again, and clone isn't among the
 * calls it lets through, so the thread has to be started first.
 */
#include "platform/filehosts/Confinement.h"

#include <thread>
#include <vector>

#include <fcntl.h>
#include <linux/audit.h>
#include <linux/filter.h>
#include <linux/seccomp.h>
#include <poll.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {

// The system fails every other call.
constexpr unsigned allowed[] = {
    SYS_read,      SYS_write,          SYS_pread64, SYS_pwrite64,        SYS_lseek,     SYS_close,
    SYS_fstat,     SYS_newfstatat,     SYS_recvmsg, SYS_exit_group,      SYS_brk,       SYS_mmap,
    SYS_mremap,    SYS_munmap,         SYS_madvise, SYS_futex,           SYS_setitimer, SYS_clock_gettime,
    SYS_getrandom, SYS_rt_sigprocmask, SYS_ppoll,   SYS_restart_syscall, SYS_rseq,      SYS_set_robust_list,
    SYS_mprotect,
#ifdef SYS_poll
    SYS_poll,
#endif
};

#if defined(__x86_64__)
constexpr unsigned machine = AUDIT_ARCH_X86_64;
#elif defined(__aarch64__)
constexpr unsigned machine = AUDIT_ARCH_AARCH64;
#endif

void allowOnlyThese() {
    const auto load = [](unsigned field) { return sock_filter BPF_STMT(BPF_LD | BPF_W | BPF_ABS, field); };
    const auto answer = [](unsigned verdict) { return sock_filter BPF_STMT(BPF_RET | BPF_K, verdict); };
    const auto skipUnless = [](unsigned value, unsigned char rules = 1) {
        return sock_filter BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, value, 0, rules);
    };
    constexpr unsigned failure = SECCOMP_RET_ERRNO | 1; // not permitted
    // A jump counts the rules it passes over. On a foreign architecture the load of the call's
    // number is passed over, so the architecture's value stays loaded and is compared instead.
    std::vector<sock_filter> rules{load(offsetof(seccomp_data, arch)), skipUnless(machine),
                                   load(offsetof(seccomp_data, nr))}; // else no call will match
    // It may ask how a file is open. By other commands, any program would get signals.
    for (const sock_filter& rule : {skipUnless(SYS_fcntl, 4), load(offsetof(seccomp_data, args[1])),
                                    skipUnless(F_GETFL), answer(SECCOMP_RET_ALLOW), answer(failure)})
        rules.push_back(rule);
    // fcntl has been answered above, as its command had replaced the loaded number; passing over 4
    // rules brings the other calls here.
    for (const unsigned call : allowed) {
        rules.push_back(skipUnless(call));
        rules.push_back(answer(SECCOMP_RET_ALLOW));
    }
    rules.push_back(answer(failure));
    const sock_fprog program{static_cast<unsigned short>(rules.size()), rules.data()};
    // Without this an unprivileged process may not install a filter.
    prctl(PR_SET_NO_NEW_PRIVS, 1, 0, 0, 0);
    syscall(SYS_seccomp, SECCOMP_SET_MODE_FILTER, SECCOMP_FILTER_FLAG_TSYNC, &program);
}

void limit(__rlimit_resource resource, rlim_t most) {
    const rlimit both{most, most};
    setrlimit(resource, &both);
}

}

void confine(int socket) {
    std::thread([socket] {
        // No events are asked for: poll reports a hang-up regardless, and bytes that arrive don't
        // wake it.
        pollfd end{socket, 0, 0};
        while (poll(&end, 1, -1) != 1) {
        }
        _exit(0);
    }).detach();
    limit(RLIMIT_AS, 5 << 28); // a gigabyte beside its libraries, of whatever kind of memory
    prctl(PR_SET_DUMPABLE, 0); // a crash is nothing to keep
    allowOnlyThese();
}
