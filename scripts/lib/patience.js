const { configure } = require('@testing-library/react-native');

// A machine that is busy with other things takes its time; what never comes still fails.
configure({ asyncUtilTimeout: 15_000 });
