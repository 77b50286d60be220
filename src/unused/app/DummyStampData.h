#pragma once

// What a template says about a stamp.
struct DummyStampData {
    bool m_useable = false;
    bool m_offButton = false;
    FIELDS(DummyStampData, m_useable, m_offButton)
};
