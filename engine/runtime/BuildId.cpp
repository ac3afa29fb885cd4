/*
 * Finds the build id in the ELF notes of the running program and keeps a view of it. The bytes
 * stay in the loaded image and aren't copied.
 */
#include "engine/runtime/BuildId.h"

#include <elf.h>
#include <link.h>

namespace Orvanne {

namespace {

// Names and contents of notes are padded to four bytes: 4 stays 4, 5 becomes 8.
constexpr size_t Align(size_t size)
{
    return (size + 3) & ~size_t{3};
}

/// The notes of the program itself, which comes first of all that is loaded.
int FindBuildId(dl_phdr_info* program, size_t, void* found)
{
    for (int i = 0; i < program->dlpi_phnum; ++i) {
        const ElfW(Phdr)& part = program->dlpi_phdr[i];
        if (part.p_type != PT_NOTE) {
            continue;
        }
        auto* next = reinterpret_cast<const uint8_t*>(program->dlpi_addr + part.p_vaddr);
        const uint8_t* end = next + part.p_memsz;
        while (next + sizeof(ElfW(Nhdr)) <= end) {
            auto* note = reinterpret_cast<const ElfW(Nhdr)*>(next);
            const uint8_t* content = next + sizeof *note + Align(note->n_namesz);
            std::string_view owner(reinterpret_cast<const char*>(note + 1), note->n_namesz);
            // The name's length counts its closing zero, hence 4.
            if (note->n_type == NT_GNU_BUILD_ID && owner == std::string_view("GNU", 4)) {
                *static_cast<ByteView*>(found) = {content, note->n_descsz};
                return 1;
            }
            next = content + Align(note->n_descsz);
        }
    }
    // Anything but 0 ends the walk, so libraries loaded after the program aren't searched.
    return 1;
}

} // namespace

ByteView BuildId()
{
    static const ByteView id = [] {
        ByteView found;
        dl_iterate_phdr(FindBuildId, &found);
        return found;
    }();
    return id;
}

} // namespace Orvanne
