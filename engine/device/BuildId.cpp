#include "engine/device/BuildId.h"
#include "engine/object/Str.h"
#include <cstring>
#include <link.h>

namespace {
/// Among the notes that the linker left, each with a name and a content of whole words.
std::string FindId(const unsigned char* notes, size_t size) {
    const auto whole = [](size_t length) { return (length + 3) & ~size_t{3}; };
    while (size >= sizeof(ElfW(Nhdr))) {
        ElfW(Nhdr) note;
        std::memcpy(&note, notes, sizeof note);
        const size_t content = sizeof note + whole(note.n_namesz), next = content + whole(note.n_descsz);
        if (next > size) break;
        if (note.n_type == NT_GNU_BUILD_ID) return Hex({notes + content, note.n_descsz});
        notes += next;
        size -= next;
    }
    return "";
}
}

std::string BuildId() {
    std::string id;
    const auto look = [](dl_phdr_info* program, size_t, void* found) {
        for (int i = 0; i < program->dlpi_phnum; ++i) {
            const ElfW(Phdr)& part = program->dlpi_phdr[i];
            std::string& text = *static_cast<std::string*>(found);
            if (part.p_type == PT_NOTE && text.empty())
                text = FindId(reinterpret_cast<const unsigned char*>(program->dlpi_addr + part.p_vaddr), part.p_memsz);
        }
        return 1; // the first is the program itself
    };
    dl_iterate_phdr(look, &id);
    return id;
}
