// The dialog exists only on a phone; a test answers through the callbacks of `open`.
module.exports = { DateTimePickerAndroid: { open: jest.fn(), dismiss: jest.fn() } };
