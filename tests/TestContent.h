#pragma once
#include "builder/ContentBuilder.h"

// Returns the built development content. Building takes seconds, so ctest runs write_test_content first, and names the
// file in the variable TEST_CONTENT. A program that is started by hand builds the content itself, once.
const builder::BuiltContent& TestContent();

// Builds the content and writes it to `file` for other test programs of the same build. Throws when that fails.
void WriteTestContent(const std::string& file);
