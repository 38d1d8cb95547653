#pragma once

#include <string>

// The operators of conditions in level files: = > >= < <=
bool isComparison(const std::string &text);
bool compareBy(const std::string &comparison, float left, float right); // false for an unknown operator
