#include "unused/core/Exts.h"

#include <span>

#include <cxxabi.h>

// The language has no way to ask for a class's bases, but the platform's ABI keeps them in the type information.
static void AddWithBaseTypes(const std::type_info& type, std::vector<const std::type_info*>& types)
{
    types.push_back(&type);
    if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type)) {
        AddWithBaseTypes(*single->__base_type, types);
    } else if (const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type)) {
        for (const abi::__base_class_type_info& base : std::span(&several->__base_info[0], several->__base_count))
            AddWithBaseTypes(*base.__base_type, types);
    }
}

std::vector<const std::type_info*> TypeExts::BaseTypes(const std::type_info& type)
{
    std::vector<const std::type_info*> types;
    AddWithBaseTypes(type, types);
    return types;
}
